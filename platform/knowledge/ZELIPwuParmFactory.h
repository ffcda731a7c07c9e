#pragma once
#include "knowledge/ZELIDesignTable.h"

ZEL_DECLARE(ZELIEnumere)
ZEL_DECLARE(ZELIPwuParmFactory)
ZEL_DECLARE(ZELIPwuRelationFactory)

// Makes parameters; answered by the container of a part's features. Nobody owns a new parameter yet: its maker puts it under a feature.
class ZEL_EXPORT ZELIPwuParmFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPwuParmFactory)
public:
  virtual ZELIPwuParm_var CreateLength(const ZELUnicodeString& name, double metres) { return {}; }
  virtual ZELIPwuParm_var CreateAngle(const ZELUnicodeString& name, double radians) { return {}; }
  virtual ZELIPwuParm_var CreateReal(const ZELUnicodeString& name, double) { return {}; }
  virtual ZELIPwuParm_var CreateInteger(const ZELUnicodeString& name, int) { return {}; }
  virtual ZELIPwuParm_var CreateBoolean(const ZELUnicodeString& name, bool) { return {}; }
  virtual ZELIPwuParm_var CreateString(const ZELUnicodeString& name, const ZELUnicodeString&) { return {}; }
  virtual ZELIPwuParm_var CreateEnumerated(const ZELIEnumere_var& type, const ZELUnicodeString& name, int index) { return {}; }        // from 1
  virtual ZELIPwuParm_var Copy(const ZELIPwuParm_var&, bool withRelations) { return {}; }
};

class ZEL_EXPORT ZELIPwuRelationFactory : public virtual ZELBaseUnknown
{
  ZEL_INTERFACE(ZELIPwuRelationFactory)
public:
  // Null when the body cannot be read, lacks an argument or, being active, would close a loop; the newest error says why.
  virtual ZELIPwuRelation_var CreateFormula(const ZELUnicodeString& name, const ZELUnicodeString& comment, const ZELUnicodeString& text,
                                            const ZELIPwuParm_var& constrained, const ZELListValZELISpecObject_var& arguments,
                                            const ZELUnicodeString& body, const ZELBaseUnknown_var& publisher = {}, bool hidden = false,
                                            bool active = true) { return {}; }

  // constrained = coefficient x source + offset, in metres or radians. Created inactive.
  virtual ZELIPwuRelation_var CreateLinear(const ZELUnicodeString& name, const ZELUnicodeString& comment, const ZELUnicodeString& text,
                                           const ZELIPwuParm_var& source, const ZELIPwuParm_var& constrained, double coefficient,
                                           double offset) { return {}; }

  virtual ZELIPwuRelation_var CreateDesignTable(const ZELUnicodeString& name, const ZELUnicodeString& comment, const ZELIPwuSheet_var&) { return {}; }
};

// There is no separate set of relations to take them from.
struct ZELPwuServices
{
  static HRESULT RemoveFromRelationSet(const ZELIPwuRelation_var&) { return S_OK; }
};
