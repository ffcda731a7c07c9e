#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELIPwuSheet)

// What a company presets for new features, by key: "Jov_Wall_SketchPosition", "Extrude_StartLength". The setting
// "ZELSmDefaultValues" names the file, which has one `key = value` a line, and # before a comment; without it nothing is preset.
class ZEL_EXPORT ZELSm_DefaultValues
{
public:
  explicit ZELSm_DefaultValues(const ZELISpecObject_var& feature = {}) {}

  // Fails for a key that is not preset, and leaves the value as it was.
  HRESULT GetDefaultValue(const ZELUnicodeString& key, int&) const;
  HRESULT GetDefaultValue(const ZELUnicodeString& key, double&) const;
  HRESULT GetDefaultValue(const ZELUnicodeString& key, unsigned char&) const;

  static ZELUnicodeString GetFaults();                     // the lines of the file that are not understood; for the user

  // For this process.
  HRESULT SetDefaultValue(const ZELUnicodeString& key, int) const;
  HRESULT SetDefaultValue(const ZELUnicodeString& key, double) const;
  HRESULT SetDefaultValue(const ZELUnicodeString& key, unsigned char) const;
};

// Named settings, read at each call.
struct ZEL_EXPORT ZELSheetMetal
{
  static bool IsActive(const char* name);                  // defined, and not "0"
};
ZEL_EXPORT int ZELSHMInfraEnvValue(const char* name);      // its value as a number, 0 when undefined

struct ZELSHMTechnologicalServices
{
  static bool IsExtractFreeFormTechActive() { return ZELSheetMetal::IsActive("ZELSHMExtractFreeFormTech"); }
};

// Lengths that depend on the size of the model. All parts have the scale 1.
struct ZELExtremeScaleServices
{
  static double ScaleTheValue(double value, const ZELBaseUnknown_var& context) { return value; }
};

// Warns of flat patterns that do not fit together; it is never switched on.
struct ZELSmMapGraphWarning
{
  static bool IsMapGraphWarnActive() { return false; }
  static void SetWarn(const ZELIContainer_var&) {}
};

// A company's files, as features ask for them. They lie in the folder that the setting "ZELSmSetupData" names.
class ZEL_EXPORT ZELSmSetupDataManagementTools
{
public:
  void SetPart(const ZELISpecObject_var& object) { part = object; }

  HRESULT FindSheetFromId(const ZELUnicodeString& id, ZELIPwuSheet_var&);      // E_FAIL only when there is no such file
  HRESULT AnalyseColumnName(const ZELUnicodeString& header, ZELUnicodeString& name, ZELUnicodeString& unit);
  HRESULT ConvertLengthToMM(double&, const ZELUnicodeString& unit);

  HRESULT CheckDefValuesSheet(const ZELIPwuSheet_var&, int& columns, ZELListValZELUnicodeString& names, ZELUnicodeString& message);
  HRESULT CheckThicknessSheet(const ZELIPwuSheet_var&, int& columns, ZELListValZELUnicodeString& names, ZELUnicodeString& message);
  HRESULT CheckCatalog(const ZELBaseUnknown_var& resource, ZELUnicodeString& message);
  HRESULT CheckPLMRuleSet(const ZELBaseUnknown_var& resource, ZELUnicodeString& message);

  HRESULT ImportRuleBase(const ZELUnicodeString& id, ZELUnicodeString& message);         // for the part

private:
  ZELISpecObject_var part;
};
