/*
 * Unfolds bent skins and compares the result with lengths worked out by hand. Laid holds all that
 * one unfolding needs, including a rule for the length of a bend, and each test runs it from a
 * chosen face that stays the starting point. Most checks then measure the flat skin, or the sheet
 * made by thickening it by 1 mm to both sides. The rest ask where single faces went, or why a skin
 * was refused.
 */
#include "geometry/Thicken.h"
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "object-modeler/ZELError.h"
#include "sheet-metal-geometry/SkinUnfolding.h"
#include "support/Measure.h"
#include "support/SweptSkin.h"
#include <BRepAdaptor_Curve.hxx>
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepPrimAPI_MakePrism.hxx>
#include <GCPnts_AbscissaPoint.hxx>
#include <Geom_BezierCurve.hxx>
#include <Geom_ConicalSurface.hxx>
#include <Geom_SphericalSurface.hxx>
#include <TColgp_Array1OfPnt.hxx>
#include <gtest/gtest.h>

namespace {

constexpr double kWidth = 60, kNeutral = 0.8;              // K factor 0.4 in a sheet of 2

// Lays the skins in the middle of sheets of 2 mm.
struct Laid
{
  // Members are set up in the order of their declaration: the factory has to come before the skin,
  // and both of them and the journal before the unfolding that uses them.
  explicit Laid(const TopoDS_Shape& shape) : skin(factory->CreateBody(shape)) { skin->GetAllCells(faces, 2); }

  ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  ZELBody_var skin;
  ZELListPtrZELCell faces;
  ZELHVTJournalList journal;
  SkinUnfolding unfolding{factory, ZELTopData(nullptr, journal), skin, 1, -1, GetLength};

private:
  // Takes the inner radius of the bend and the angle in radians. The neutral layer lies 0.8
  // outside the inner face, so an inner radius of 4 and a right angle give 4.8 x pi / 2, about
  // 7.54.
  static HRESULT GetLength(ZELIn<ZELFace>, double radius, double angle, double& length)
  {
    length = (radius + kNeutral) * angle;
    return S_OK;
  }
};

// The same length from the radius of the skin, which lies 1 mm outside the inner face: a skin
// radius of 5 means an inner radius of 4.
double ArcLength(double radius) { return (radius - 1 + kNeutral) * ZELPI / 2; }

}

// A flat sheet is as thick as its skin is wide: the volume tells that all faces lie in one plane and next to each other.
TEST(SkinUnfolding, KeepsTheLengthWhereverItBegins)
{
  const double right = ZELPI / 2;
  const TopoDS_Shape hook = SweptSkin({Straight(20), Turn(5, right), Straight(10), Turn(7, right), Turn(4, right), Straight(15)}, kWidth);
  // The straight parts give 20 + 10 + 15 = 45, the bends (4.8 + 6.8 + 3.8) x pi / 2, together
  // about 69.19. The last two bends follow each other with no flat part between them.
  const double length = 45 + ArcLength(5) + ArcLength(7) + ArcLength(4);
  const int count = Laid(hook).faces.Size();
  ASSERT_EQ(count, 6);
  for (int start = 1; start <= count; ++start) {
    // A new object for each start, so that no journal or result of an earlier run is left in it.
    Laid laid(hook);
    ASSERT_EQ(laid.unfolding.Run(laid.faces[start], ZELMathTransformation()), S_OK);
    const ZELBody_var flat = laid.unfolding.GetFlatSkin();
    EXPECT_EQ(flat->GetNumberOfDomains(), 1);
    EXPECT_NEAR(Area(flat->GetShape()), length * kWidth, 1e-6);
    const TopoDS_Shape sheet = Thicken(flat->GetShape(), 1, -1).shape;
    EXPECT_TRUE(IsValid(sheet));
    EXPECT_NEAR(Volume(sheet), 2 * length * kWidth, 1e-6);
  }
}

TEST(SkinUnfolding, TellsWhereEachFaceGoes)
{
  Laid laid(SweptSkin({Straight(20), Turn(5, ZELPI / 2), Straight(10)}, kWidth));
  // Places the first face, and the others follow it: the whole flat skin ends up at z = 100.
  const ZELMathTransformation motion(ZELMathVector(0, 0, 100));
  ASSERT_EQ(laid.unfolding.Run(laid.faces[1], motion), S_OK);
  ZELListPtrZELCell followed;
  for (ZELCell* const face : laid.faces) {
    const ZELCell_var flat = laid.unfolding.GetFlatFace(face);
    // The flat face, the journal and the map bound to the flat face must all tell the same story
    // for each of the three faces.
    EXPECT_EQ(ZELMfJournalToolsBox::FindNewCell(laid.journal, face, 2), flat.Get());
    ZELListValZELIMapTransformation_var bound;
    ZELMapContainer().GetMapObjects(flat, bound);
    ASSERT_EQ(bound.Size(), 1);
    EXPECT_EQ(bound[1], laid.unfolding.GetMap(face));
  }
  ZELMathTransformation last;
  ZELIMapAnalytic_var(laid.unfolding.GetMap(laid.faces[3]))->GetTransformation(last);
  // The upper end of the last leg is at x = 20 + 5 and z = 5 + 10. Laid flat it is 20 + 7.54 + 10
  // from the start, about 37.54.
  EXPECT_LT((last * ZELMathPoint(25, 0, 15)).DistanceTo({30 + ArcLength(5), 0, 100}), 1e-9);
}

// The sheet is as long as a curve in its middle.
TEST(SkinUnfolding, LaysFreeCurves)
{
  TColgp_Array1OfPnt poles(1, 4);
  poles(1) = {0, 0, 0};
  poles(2) = {30, 0, 0};
  poles(3) = {30, 0, 20};
  poles(4) = {60, 0, 20};
  const TopoDS_Edge curve = BRepBuilderAPI_MakeEdge(new Geom_BezierCurve(poles));
  // Goes on along x just as the last two poles of the curve do, so the skin has no corner there.
  const TopoDS_Edge line = BRepBuilderAPI_MakeEdge(gp_Pnt(60, 0, 20), gp_Pnt(90, 0, 20));
  const TopoDS_Shape skin = BRepPrimAPI_MakePrism(BRepBuilderAPI_MakeWire(curve, line), gp_Vec(0, kWidth, 0), true).Shape();
  // No neutral layer enters here, unlike in ArcLength: the curve counts with its own length.
  const double length = 30 + GCPnts_AbscissaPoint::Length(BRepAdaptor_Curve(curve), 1e-9);
  for (const int start : {1, 2}) {
    Laid laid(skin);
    ASSERT_EQ(laid.unfolding.Run(laid.faces[start], ZELMathTransformation()), S_OK);
    const TopoDS_Shape sheet = Thicken(laid.unfolding.GetFlatSkin()->GetShape(), 1, -1).shape;
    EXPECT_TRUE(IsValid(sheet));
    EXPECT_NEAR(Volume(sheet), 2 * length * kWidth, 1e-4);
  }
}

TEST(SkinUnfolding, LaysCones)
{
  const double half = ZELPI / 6;
  Laid laid(BRepBuilderAPI_MakeFace(new Geom_ConicalSurface(gp_Ax3(), half, 10), 0, ZELPI / 2, 0, 40, 1e-7));
  ASSERT_EQ(laid.unfolding.Run(laid.faces[1], ZELMathTransformation()), S_OK);
  // A sector between the slant distances of the neutral layer, which lies 0.2 mm inside the middle of the sheet.
  const double inner = 10 / std::sin(half) - 0.2 / std::tan(half), outer = inner + 40;
  // Unrolling keeps arc lengths, so the quarter turn shrinks by the sine of the half angle to pi /
  // 4. With slant distances of about 19.65 and 59.65 the area is about 1245.8.
  const double angle = ZELPI / 2 * std::sin(half);
  EXPECT_NEAR(Area(laid.unfolding.GetFlatSkin()->GetShape()), angle / 2 * (outer * outer - inner * inner), 1e-4);
}

TEST(SkinUnfolding, SaysWhatCannotBeLaid)
{
  // Runs from the first face, expects no flat skin, and fetches the message that belongs to the
  // returned status.
  const auto reasonFor = [](const TopoDS_Shape& skin) {
    Laid laid(skin);
    const HRESULT status = laid.unfolding.Run(laid.faces[1], ZELMathTransformation());
    EXPECT_FALSE(laid.unfolding.GetFlatSkin());
    const ZELError_var error = ZELError::ZELGetLastError(status);
    return error ? error->GetNLSDiagnostic() : "";
  };
  const TopoDS_Shape dome = BRepBuilderAPI_MakeFace(new Geom_SphericalSurface(gp_Ax3(), 50), 0, 1, 0, 1, 1e-7);
  EXPECT_NE(reasonFor(dome).find("cannot be laid flat"), ZELUnicodeString::npos);
  // A turn of radius 0 is a corner. The message names its middle: 20 along the first leg and half
  // of the width of 60.
  EXPECT_EQ(reasonFor(SweptSkin({Straight(20), Turn(0, ZELPI / 2), Straight(10)}, kWidth)),
            "The sheet has a sharp corner at (20, 30, 0). Round it with a bend.");
}
