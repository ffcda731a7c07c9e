#pragma once
#include "interfaces/ZELIJov_Extrude.h"
#include "sheet-metal/FeatureDescription.h"

// The inputs and values that all swept sheets have, with the roles that they play for them.
class SweptSheetSpecScan : public ZELSmSpecScanAdaptor
{
protected:
  // The roles of the inputs stand in the catalogue under the name of the feature's own class.
  explicit SweptSheetSpecScan(const char* className) : prefix(className) {}

  // Of a side the length or the limit is listed, whichever counts. A centred sheet has one length.
  void DescribeProfile(ZELSmAttrWithRoleList& parents) const;
  void DescribeLimit(int side, ZELSmAttrWithRoleList& parents) const;

  static void Describe(ZELListPtrZELSmPrimitiveAttrInfo& values, const char* attribute, const ZELUnicodeString& value,
                       const ZELUnicodeString& role);
  void DescribeLimitTypes(ZELListPtrZELSmPrimitiveAttrInfo& values) const;     // and whether the end follows the start

  ZELUnicodeString GetOwnText(const ZELUnicodeString& item) const { return GetText(prefix + "." + item); }
  static ZELUnicodeString GetText(const ZELUnicodeString& key) { return GetResourceValueFromKey("ZELJovSpecScan", key); }

private:
  ZELUnicodeString prefix;
};
