/*
 * Changes a bend through its interfaces and checks what becomes of its supports, its kind and its
 * ends, in a part with a base and a wall. Where geometry matters, the part is updated after the
 * change and must return 0 before it is measured. The values of ends are read back directly,
 * without an update. Where a value is refused, the tests check both that the call fails and that
 * the old value stands.
 */
#include "Corner.h"
#include "document/ZELSpecExtensions.h"
#include "interfaces/ZELIJovBend.h"
#include "interfaces/ZELIJovInternalBend.h"
#include "interfaces/ZELIJovParameter.h"
#include "interfaces/ZELIJov_Wall.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalFeature.h"
#include "mechanical/ZELMfBRep.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/PartParameters.h"
#include <gtest/gtest.h>

namespace {

// The face nearest to the point, as a designer picks it.
ZELIBRepAccess_var Pick(const ZELISpecObject_var& feature, const ZELMathPoint& point)
{
  const ZELISpecObject_var reference = PickFace(feature, point);
  // The list belongs to the caller, so the unique_ptr deletes it. Its first cell has the index 1.
  const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(reference)->GetCells());
  return ZELBRepDecode((*cells)[1], ZELIMfBRep_var(reference)->GetSupport());
}

}

TEST(BendInput, CanBePickedFaces)
{
  Corner part;
  ASSERT_EQ(part.Update(), 0);
  const ZELISpecObject_var feature = part.AddBend(part.base, part.wall);
  const ZELIJovBend_var bend = feature;
  const ZELIReplace_var replace = feature;
  const auto isValid = [&](const ZELBaseUnknown_var& element) {
    ZELUnicodeString message;
    int valid = -1;
    EXPECT_EQ(replace->IsElementValidForReplace("Bend_FirstSupport", element, message, valid, {}), S_OK);
    // A message has to come with a refusal and with nothing else. If the call left the answer
    // unwritten, it would stay -1 beside an empty message, and this check would fail.
    EXPECT_EQ(message.empty(), valid == 1);
    return valid == 1;
  };
  // The base is 2 thick: z = 2 lies on its skin, while y = 0 with z = 1 is halfway up a side face.
  // The part stands for an element that is no face at all.
  ZELBaseUnknown_var skin = Pick(part.base, {50, 30, 2}), side = Pick(part.base, {50, 0, 1}), none = part.GetPart();
  EXPECT_TRUE(isValid(skin));
  EXPECT_FALSE(isValid(side));
  EXPECT_FALSE(isValid(none));
  EXPECT_EQ(replace->Replace("Bend_FirstSupport", skin, {}), S_OK);
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  // Picking a face of the base must give the same flat solid as naming the base itself.
  ExpectSolid(part.Flat(), {.volume = BentCorner().flat, .size = {BentCorner().flatLength, 60, 2}});

  ZELISpecObject_var reference, of;
  // The first call gives the reference to the face, which hangs below the bend; the second gives
  // the wall to which that reference leads.
  bend->GetRSurSupport1(reference);
  bend->GetFSurSupport1(of);
  EXPECT_EQ(reference->GetFather(), feature);
  EXPECT_EQ(of, part.base);
  EXPECT_EQ(bend->SetFirstSupport(reference), S_OK);       // a dialog confirmed without a change
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);
  EXPECT_EQ(bend->SetFirstSupport(part.base), S_OK);
  EXPECT_FALSE(reference->GetFeatContainer());             // nobody needs it any more
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);
}

TEST(BendInput, ComesBackWithItsFeature)
{
  Corner part;
  const ZELISpecObject_var feature = part.AddBend(part.base, part.wall);
  const ZELIJovBend_var bend = feature;
  ASSERT_EQ(part.Update(), 0) << ErrorOf(feature);
  EXPECT_EQ(bend->CheckSecondSupport(), S_OK);
  ZELISpecObject_var sketch, support;
  ZELIJov_Wall_var(part.wall)->GetProfile(sketch);
  // Without height the wall has no area, so the update fails and the support can no longer be
  // found.
  Rectangle(60, 0).Redraw(sketch);
  EXPECT_EQ(part.Update(), 2);
  EXPECT_TRUE(FAILED(bend->CheckSecondSupport()));
  // The bend still has its support although the check fails. That is why redrawing the wall is
  // enough below, without setting the support again.
  EXPECT_EQ(bend->GetRSurSupport2(support), S_OK);
  Rectangle(60, 40).Redraw(sketch);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);
}

TEST(BendInput, KindCanChange)
{
  Corner part;
  const ZELISpecObject_var feature = part.AddBend(part.base, part.wall);
  const ZELIJovBend_var bend = feature;
  ZELISpecObject_var old, surface;
  bend->GetSurface(old);
  EXPECT_TRUE(IsAInternalCylindricalBend(feature));
  // An unknown kind must be refused before the old surface is given up.
  EXPECT_TRUE(FAILED(bend->CreateSurface(5, 1)));
  bend->GetSurface(surface);
  EXPECT_EQ(surface, old);
  EXPECT_EQ(bend->CreateSurface(ZELJovConicalBend, 1), S_OK);
  EXPECT_TRUE(IsAInternalConicalBend(feature));
  // The change of kind replaces the surface object, so references fetched earlier no longer lead
  // to the bend's surface.
  EXPECT_FALSE(old->GetFeatContainer());
  const ZELIJovInternalConicalBend_var cone = feature;
  cone->SetFirstRadius(3);
  cone->SetSecondRadius(6);
  EXPECT_EQ(part.Update(), 0) << ErrorOf(feature);
  EXPECT_NEAR(ZELMeasure(part.Folded()).volume, 16278.374691, 1e-2);
}

TEST(BendInput, EndsKeepWhatIsAllowed)
{
  Corner part;
  const ZELIJovBend_var bend = part.AddBend(part.base, part.wall);
  ZELListValZELISpecObject_var ends;
  bend->GetExtremities(ends);
  // Two interfaces of the same end: one for its type, the other for its lengths.
  const ZELISmBendExtremityManageParam_var end = ends[1];
  const ZELISmBendExtremityRelief2L_var relief = ends[1];
  const auto lengths = [&] {
    std::pair<double, double> found;
    relief->GetRadialLength(found.first);
    relief->GetAxialLength(found.second);
    return found;
  };
  EXPECT_EQ(end->GetType(), 1);
  EXPECT_EQ(lengths(), std::pair(1., 2.));
  ZELListValZELISpecObject_var unused;
  end->GetUnusedParms(unused);
  // Type 1 leaves two parameters unused and type 3 none. The same list is passed both times, so
  // the later 0 also shows that the call replaces its contents.
  EXPECT_EQ(unused.Size(), 2);
  EXPECT_EQ(end->SetType(3), S_OK);
  EXPECT_TRUE(FAILED(end->SetType(9)));
  EXPECT_EQ(end->GetType(), 3);
  end->GetUnusedParms(unused);
  EXPECT_EQ(unused.Size(), 0);
  EXPECT_EQ(relief->SetRadialLength(5), S_OK);
  EXPECT_TRUE(FAILED(relief->SetAxialLength(-3)));
  // The radial length accepted just before is kept, and the refused -3 leaves the axial length at
  // 2.
  EXPECT_EQ(lengths(), std::pair(5., 2.));
}

TEST(BendInput, ValuesSetHereEndTheDesignersFormulas)
{
  Corner part;
  const ZELISpecObject_var bend = AddConicalBend(part, part.base, part.wall, 3, 6);
  ZELListValZELISpecObject_var ends;
  ZELIJovBend_var(bend)->GetExtremities(ends);
  const ZELIJovInternalConicalBend_var cone = bend;
  const ZELISmBendExtremityRelief2L_var relief = ends[1];
  ZELIPwuParm_var radius;
  ZELISpecObject_var length;
  cone->GetSecondRadiusParm(radius);
  relief->GetRadialLengthParm(length);
  for (const ZELISpecObject_var& driven : {ZELISpecObject_var(radius), length}) {
    // The factory and Valuate take metres while the stored value is in millimetres: 0.007 is read
    // back as 7.
    const ZELISpecObject_var value = ZELIPwuParmFactory_var(part.GetContainer())->CreateLength("Rule", 0.007);
    const ZELISpecObject_var rule =
      ZELIPwuRelationFactory_var(part.GetContainer())->CreateFormula("Company rule", "", "", driven, {value}, "a1");
    ZELIDescendants_var(part.GetPart())->Append(rule);
    EXPECT_EQ(ZELIParmAsStored_var(driven)->GetStoredValue(), 7);
    // The setter must succeed although a formula drives the value, and must end that formula.
    EXPECT_EQ(driven == length ? relief->SetRadialLength(5) : cone->SetSecondRadius(5), S_OK);
    ZELIPwuParm_var(value)->Valuate(0.008);
    // A formula still at work would have brought the new 8 here.
    EXPECT_EQ(ZELIParmAsStored_var(driven)->GetStoredValue(), 5);
  }
}

TEST(BendInput, EndsFollowThePartUntilTheyHaveTheirOwnValues)
{
  Corner part;
  ZELISpecObject_var holder;
  ZELISmParameter_var(part.GetPart())->GetKFactorObject(holder);
  const ZELIJovParameter_var standard = holder;
  ZELISpecObject_var feature;
  // The bend has no supports and the part is not updated: the ends follow the standard through
  // their parameters alone.
  part.GetFactory()->CreateCylindricalBend(holder, feature);
  ZELListValZELISpecObject_var ends;
  ZELIJovBend_var(feature)->GetExtremities(ends);
  ASSERT_EQ(ends.Size(), 2);
  const ZELISmBendExtremityManageParam_var end = ends[1];
  const ZELISmBendExtremityRelief2L_var relief = ends[1];
  const auto expect = [&](int type, double radial, double axial) {
    double depth, width;
    relief->GetRadialLength(depth);
    relief->GetAxialLength(width);
    EXPECT_EQ(std::tuple(end->GetType(), depth, width), std::tuple(type, radial, axial));
  };
  EXPECT_TRUE(end->IsTypeStandard(0));
  expect(1, 1, 2);

  standard->SetReliefRadialLength(4);
  standard->SetReliefAxialLength(3);
  standard->SetBendExtremityType(1);                       // counted from 0
  expect(2, 4, 3);
  // Detaches this length alone: the standard's 6 does not arrive, but its type 2 does, read as 3,
  // and the axial length stays at the standard's 3.
  EXPECT_EQ(relief->SetRadialLength(5), S_OK);
  standard->SetReliefRadialLength(6);
  standard->SetBendExtremityType(2);
  expect(3, 5, 3);

  // An own type detaches the lengths too: the standard's axial length of 7 is not taken over and 3
  // remains.
  EXPECT_EQ(end->SetType(4), S_OK);
  EXPECT_FALSE(end->IsTypeStandard(0));
  standard->SetBendExtremityType(1);
  standard->SetReliefAxialLength(7);
  expect(4, 5, 3);
  // Ties the type and both lengths to the standard again, so even the radial length of 5 set by
  // hand gives way to 6.
  EXPECT_EQ(end->CreateTypeFormula(1), S_OK);
  expect(2, 6, 7);
}
