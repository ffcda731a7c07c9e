/*
 * Builds plates, loose vertices, edges and compounds with Open CASCADE, turns them into bodies
 * through a ZELGeoFactory, and compares the cells, domains and orientations read back with values
 * worked out by hand. Orientation belongs to a face within a body, so IntoMatter asks the body for
 * the sign that the bare surface normal lacks. Lists and positions count from 1. Within one
 * factory the same shape leads to the same cell, so the tests can compare cells by identity.
 */
#include "geometry/ZELGeoFactory.h"
#include "support/Plate.h"
#include <BRepBuilderAPI_MakeEdge.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRepBuilderAPI_MakeWire.hxx>
#include <BRepPrimAPI_MakeCylinder.hxx>
#include <BRep_Builder.hxx>
#include <TopExp_Explorer.hxx>
#include <TopoDS.hxx>
#include <TopoDS_Compound.hxx>
#include <gp_Circ.hxx>
#include <gtest/gtest.h>

namespace {

// The oriented normal of a face in its body, at a point inside the face.
ZELMathVector IntoMatter(const ZELFace_var& face, const ZELBody_var& body, ZELMathPoint& inside)
{
  ZELSurParam parameter;
  ZELMathVector normal;
  // Neither 1 nor -1, so a call that left the value alone would show up as a normal of length 2.
  short orientation = 2;
  EXPECT_EQ(face->GetParam(parameter), S_OK);
  EXPECT_EQ(face->EvalNormal(parameter, normal), S_OK);
  EXPECT_EQ(body->GetOrientation(face, orientation), S_OK);
  face->GetPoint(inside);
  // The surface normal knows nothing of the body; the sign turns it to the side of the matter.
  return normal * orientation;
}

}

TEST(Body, MeasuresAndCellsOfAPlateWithAHole)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.length = 100, .width = 60, .thickness = 2, .holes = {RoundHole(30, 30, 10)}});

  const ZELMeasure measure(plate);
  const double hole = ZELPI * 10 * 10;
  EXPECT_NEAR(measure.volume, 2 * (100 * 60 - hole), 1e-6);
  // The walls add the thickness 2 times the outline, 2 * 160 = 320, and times the hole's
  // circumference, 2 * pi * 10.
  EXPECT_NEAR(measure.area, 2 * (100 * 60 - hole) + 2 * (2 * 160 + ZELPI * 20), 1e-6);
  EXPECT_LT((measure.size - ZELMathVector(100, 60, 2)).Norm(), 1e-6);

  EXPECT_EQ(plate->GetMaxDimension(), 3);
  // The domain of a solid converts to a shell handle too, while a handle of the wrong kind comes
  // out empty.
  EXPECT_TRUE(ZELShell_var(plate->GetDomain(1)));
  EXPECT_FALSE(ZELWire_var(plate->GetDomain(1)));
  EXPECT_FALSE(plate->GetDomain(2));
  EXPECT_EQ(CellsOf(plate, 3).Size(), 1);
  EXPECT_EQ(CellsOf(plate, 2).Size(), 7);
  // The hole adds its two circles and the seam between them; the ends of the seam are the two
  // extra vertices.
  EXPECT_EQ(CellsOf(plate, 1).Size(), 12 + 3);
  EXPECT_EQ(CellsOf(plate, 0).Size(), 8 + 2);
  // Dimension -1 asks for the cells of every dimension, here 33.
  EXPECT_EQ(CellsOf(plate, -1).Size(), 1 + 7 + 15 + 10);
}

TEST(Body, OrientedNormalsPointIntoTheMatter)
{
  ZELGeoFactory factory;
  const ZELBody_var plate = factory.CreateBody(Plate{.thickness = 10, .holes = {RoundHole(30, 30, 10)}});
  for (ZELCell* const cell : CellsOf(plate, 2)) {
    ZELMathPoint inside;
    const ZELMathVector normal = IntoMatter(ZELFace_var(cell), plate, inside);
    // From the top at z = 10 a step with the right sign reaches z = 9.9; the wrong sign would give
    // 10.1, outside the box.
    const ZELMathPoint next = inside + normal * 0.1;
    const bool isInPlate = ZELMathBox({0, 0, 0}, {100, 60, 10}).IsContaining(next);
    // The wall of the hole needs this second check, since a step towards the axis would still end
    // inside the box.
    const bool isInHole = std::hypot(next.x - 30, next.y - 30) < 10;
    EXPECT_TRUE(isInPlate && !isInHole) << next.x << ' ' << next.y << ' ' << next.z;
  }
}

TEST(Body, InvertedSkinLooksTheOtherWay)
{
  ZELGeoFactory factory;
  const ZELBody_var skin = factory.CreateBody(Plate{});
  const ZELFace_var face(CellsOf(skin, 2)[1]);
  ZELMathPoint inside;
  EXPECT_EQ(IntoMatter(face, skin, inside).z, 1);
  // The domain is turned and not the face, so the surface normal stays and the sign from
  // GetOrientation changes.
  EXPECT_EQ(skin->GetDomain(1)->InvertOrientation(), S_OK);
  EXPECT_EQ(IntoMatter(face, skin, inside).z, -1);

  const ZELBody_var other = factory.CreateBody();
  // The domain is added as it is, not copied, so turning it would now change two bodies.
  other->AddDomain(skin->GetDomain(1));
  EXPECT_EQ(skin->GetDomain(1)->InvertOrientation(), E_FAIL);                  // the other body has it too
  EXPECT_EQ(IntoMatter(face, other, inside).z, -1);

  short orientation = 2;
  // The face isn't in the new, empty body: the call fails and leaves the caller's value as it was.
  EXPECT_EQ(factory.CreateBody()->GetOrientation(face, orientation), E_FAIL);
  EXPECT_EQ(orientation, 2);
}

// An edge, its neighbour drawn against the running direction, and an arc.
TEST(Body, WireRunsInItsOwnOrder)
{
  // The edges are built on these same vertices, so neighbours share a vertex and not just a place.
  const TopoDS_Vertex points[] = {BRepBuilderAPI_MakeVertex({0, 0, 0}), BRepBuilderAPI_MakeVertex({10, 0, 0}),
                                  BRepBuilderAPI_MakeVertex({10, 10, 0}), BRepBuilderAPI_MakeVertex({0, 20, 0})};
  const TopoDS_Edge first = BRepBuilderAPI_MakeEdge(points[0], points[1]);
  const TopoDS_Edge second = BRepBuilderAPI_MakeEdge(points[2], points[1]);
  // A quarter circle from angle 0 at (10, 10, 0) to pi / 2 at (0, 20, 0). It leaves along y, as
  // the second edge arrives.
  const TopoDS_Edge arc = BRepBuilderAPI_MakeEdge(gp_Circ(gp_Ax2({0, 10, 0}, gp::DZ()), 10), points[2], points[3]);

  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody();
  const ZELWire_var wire = body->CreateWire();
  // The arc goes in first although it is last in the run. The wire orders its edges by their
  // connection, which gives the positions 1 for first, 2 for second and 3 for the arc.
  EXPECT_EQ(wire->AddCell(factory.GetCell(arc)), S_OK);
  EXPECT_EQ(wire->AddCell(factory.GetCell(first)), S_OK);
  // Drawn from (10, 10, 0) to (10, 0, 0), this edge needs -1 to follow the run; GetCell gives the
  // sign back.
  EXPECT_EQ(wire->AddCell(factory.GetCell(second), -1), S_OK);
  // A wire takes edges, so a vertex is refused.
  EXPECT_EQ(wire->AddCell(factory.GetCell(points[0])), E_FAIL);
  body->AddDomain(wire);

  short orientation = 0;
  EXPECT_EQ(wire->GetEdge(1), factory.GetCell(first));
  EXPECT_EQ(wire->GetCell(2, orientation), factory.GetCell(second));
  EXPECT_EQ(orientation, -1);
  EXPECT_EQ(wire->GetPosition(factory.GetCell(arc)), 3);
  EXPECT_FALSE(wire->IsClosed());

  ZELVertex_var start, end;
  ZELMathVector atStart, atEnd;
  ASSERT_EQ(wire->GetExtremities(start, end, &atStart, &atEnd), S_OK);
  EXPECT_EQ(start, factory.GetCell(points[0]));
  EXPECT_EQ(end, factory.GetCell(points[3]));
  EXPECT_NEAR(atStart.GetAngleTo({1, 0, 0}), 0, 1e-9);
  EXPECT_NEAR(atEnd.GetAngleTo({-1, 0, 0}), 0, 1e-9);

  const ZELEdge_var arcCell = wire->GetEdge(3);
  EXPECT_NEAR(arcCell->GetLength(), 5 * ZELPI, 1e-9);
  EXPECT_EQ(ZELPCircle_var(arcCell->GetCurve())->GetRadius(), 10);
  EXPECT_NEAR(arcCell->GetParamOf(end), ZELPIBY2, 1e-9);
  EXPECT_NEAR(arcCell->GetParamOf(start), 0, 1e-9);        // the end of the edge that is nearest to it
  // The answer is 2 for a smooth passage, 1 for a corner and 0 for edges that don't meet at the
  // vertex: the arc goes on tangentially, first and second meet at a right angle, and the arc
  // doesn't reach points[1].
  EXPECT_EQ(arcCell->GetContinuity(ZELVertex_var(factory.GetCell(points[2])), ZELEdge_var(factory.GetCell(second)), 0.01), 2);
  EXPECT_EQ(wire->GetEdge(1)->GetContinuity(ZELVertex_var(factory.GetCell(points[1])), wire->GetEdge(2), 0.01), 1);
  EXPECT_EQ(wire->GetEdge(1)->GetContinuity(ZELVertex_var(factory.GetCell(points[1])), arcCell, 0.01), 0);

  EXPECT_EQ(wire->InvertOrientation(), S_OK);
  ASSERT_EQ(wire->GetExtremities(start, end, &atStart), S_OK);
  EXPECT_EQ(start, factory.GetCell(points[3]));
  // The tangents follow the run: (-1, 0, 0) at the end of the arc becomes (1, 0, 0) once the wire
  // starts there.
  EXPECT_NEAR(atStart.GetAngleTo({1, 0, 0}), 0, 1e-9);
}

TEST(Body, FreeCellsAreGroupedByConnection)
{
  TopoDS_Compound all;
  const BRep_Builder builder;
  builder.MakeCompound(all);
  builder.Add(all, BRepBuilderAPI_MakeVertex({0, 0, 50}));
  builder.Add(all, BRepBuilderAPI_MakeEdge({0, 0, 20}, {9, 0, 20}));
  // The bare edge goes in without its wire, so the body has to make the wire itself.
  for (TopExp_Explorer edge(RoundHole(0, 0, 5), TopAbs_EDGE); edge.More(); edge.Next()) builder.Add(all, edge.Current());
  const TopoDS_Shape box = Plate{.thickness = 10};
  TopExp_Explorer face(box, TopAbs_FACE);
  // Whichever three faces of a box are taken, they hang together, because at most two of them are
  // opposite each other and the third borders on both.
  for (int number = 0; number < 3; ++number, face.Next()) builder.Add(all, face.Current());
  builder.Add(all, Plate{});
  // The cylinder overlaps the corner of the box in space, but shares no edge or vertex with its
  // faces and stays a domain of its own.
  builder.Add(all, BRepPrimAPI_MakeCylinder(4, 8));

  ZELGeoFactory factory;
  const ZELBody_var body = factory.CreateBody(all);
  std::string kinds;
  for (int position = 1; position <= body->GetNumberOfDomains(); ++position) {
    const ZELDomain_var domain = body->GetDomain(position);
    kinds += domain->IsA() + std::string(" ") + std::to_string(domain->GetNumberOfCells()) + ", ";
  }
  // Domains come by falling dimension. The lump is the cylinder with its 3 faces, then come the
  // box faces as one shell and the flat plate as another, a wire each for the circle and the
  // straight edge, and last the vertex.
  EXPECT_EQ(kinds, "ZELLump 3, ZELShell 3, ZELShell 1, ZELWire 1, ZELWire 1, ZELVertexInVolume 1, ");
}

TEST(Body, SharedCellsAreOneObject)
{
  ZELGeoFactory factory;
  const TopoDS_Shape plate = Plate{.thickness = 2};
  const ZELBody_var body = factory.CreateBody(plate), again = factory.CreateBody(plate);
  EXPECT_EQ(body->GetDomain(1), again->GetDomain(1));
  // Comparing the lists checks the order of the cells as well as their identity.
  EXPECT_EQ(CellsOf(body, -1), CellsOf(again, -1));

  const ZELFace_var face(CellsOf(body, 2)[1]);
  // A body made from the face's own shape holds that very face, so one cell can be in several
  // bodies.
  const ZELBody_var skin = factory.CreateBody(face->GetShape());
  EXPECT_TRUE(face->IsIn(skin));
  ZELListPtrZELWire loops;
  EXPECT_EQ(face->GetLoops(loops), S_OK);
  ASSERT_EQ(loops.Size(), 1);
  EXPECT_TRUE(loops[1]->IsClosed());
  EXPECT_EQ(loops[1]->GetNumberOfEdges(), 4);
}
