#pragma once
#include "document/ZELSpecObject.h"

ZEL_DECLARE(ZELIPwuParm)
class ZELPwuRange;

// Makes the parameters of one wall on several edges, which owns them. Null when it cannot.
class NewWallOnEdgeParameters
{
public:
  explicit NewWallOnEdgeParameters(const ZELISpecObject_var& wall) : feature(wall) {}

  // A choice has the names of its enumeration, and that of its own.
  struct Choice
  {
    const char *enumeration, *name;
  };
  static constexpr Choice Type{"NewWallOnEdge_WOEType_Enum", "NewWallOnEdge_Type"};
  static constexpr Choice UpToVertexMode{"NewWallOnEdge_UpToVertexMode_Enum", "NewWallOnEdge_UpToVertexMode"};
  static constexpr Choice LengthCotation{"NewWallOnEdge_WOEHeightCotationType_Enum", "NewWallOnEdge_LengthCotation"};
  static constexpr Choice ClearanceType{"NewWallOnEdge_ClearanceType_Enum", "NewWallOnEdge_ClearanceType"};
  static constexpr Choice SupportExtrapolType{"NewWallOnEdge_WOEExtrapolation_Enum", "NewWallOnEdge_SupportExtrapolType"};

  ZELISpecObject_var Choose(const Choice&, int value) const;                   // from 0
  static bool IsChoice(const Choice&, const ZELIPwuParm_var&);                 // between the same names
  ZELISpecObject_var CreateLength(const char* name, double millimetres, const ZELPwuRange&) const;
  ZELISpecObject_var CreateAngle(const char* name, double degrees, const ZELPwuRange&) const;
  ZELISpecObject_var CreateSwitch(const char* name, bool) const;

  static double GetFirstAngle();                           // in degrees, until the designer types another

private:
  ZELISpecObject_var Adopt(const ZELISpecObject_var& made) const;

  ZELISpecObject_var feature;
};
