/*
 * Lays a bend surface onto the support faces of the part and cuts it there. RunOperator first
 * swaps faces for canonic ones where they exist, then merges, checks that the edges reach the
 * supports, notes which side of them stays and finally orients the result. The two supports are
 * inputs on top of those of the base class, so they are also declared, written and read here. The
 * exported functions create an operator without inputs or load one from a stream.
 */
#include "ZELJovDFeatureModelBend/src/ZELJovOffsetBendSurfOperator.h"
#include "ZELJovDFeatureModelBend/src/BendErrors.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "foundation/src/ZELJov_KeepSideUtilities.h"
#include "sheet-metal-geometry/LayOn.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetWrappers.h"

namespace {

[[noreturn]] void Fail(const char* key)
{
  ZELError::Throw(ZELMake<ZELSmModelInputError>(key, kBendErrors));
}

// A missing support gives an empty list, so callers can append without a test.
ZELListPtrZELCell FacesOf(const ZELBody_var& support)
{
  ZELListPtrZELCell faces;
  if (support) support->GetAllCells(faces, 2);
  return faces;
}

// An edge touches a support when it bounds at least one of its cells. Without edges the answer is
// false.
bool Touches(const ZELListPtrZELCell& edges, const ZELBody_var& support)
{
  return std::ranges::any_of(edges, [&](ZELCell* edge) {
    ZELListPtrZELCell touched;
    edge->GetBoundedCells(support, touched);
    return touched.Size() != 0;
  });
}

}

ZELJovOffsetBendSurfOperator::ZELJovOffsetBendSurfOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData) :
  ZELJovOffsetBendSurfOperator(factory, topData, nullptr, nullptr, nullptr, nullptr) {}

ZELJovOffsetBendSurfOperator::ZELJovOffsetBendSurfOperator(ZELIn<ZELGeoFactory> factory, const ZELTopData& topData, ZELIn<ZELBody> part,
                                                           ZELIn<ZELBody> surface, ZELIn<ZELBody> support1, ZELIn<ZELBody> support2) :
  ZELJovBendOperator(factory, topData, part, surface), supports{ZELBody_var(support1.Get()), ZELBody_var(support2.Get())}
{
  SetOperatorId("ZELJovOffsetBendSurfOperator");
}

int ZELJovOffsetBendSurfOperator::RunOperator()
{
  // Null when no face was replaced; the merge then takes the original surface.
  const ZELJovWorkingBody canonic(MakeCanonic());
  ZELListPtrZELCell faces = FacesOf(supports[0]);
  faces.Append(FacesOf(supports[1]));
  const std::unique_ptr<ZELSmMerge> lay(ZELSmCreateMerge(GetFactory(), GetTopData(), canonic ? canonic : GetShapeBody(), GetBody3D(), {}));
  // Ends without a result when there is nothing to lay the surface on.
  if (!lay || faces.Size() == 0) return 0;
  lay->SetCoveredFaces(faces);
  lay->Run();
  ZELJovWorkingBody laid(lay->GetResult());

  ZELListPtrZELCell edges;
  ZELRawCollint sides;
  lay->GetLyingOnEdges(edges, sides, true);
  // Each given support must be reached by an edge, or the surface lies apart from it. A null
  // support is skipped, so a bend at the border of the sheet passes with one. The result is set
  // only after this check.
  for (const ZELBody_var& support : supports)
    if (support && !Touches(edges, support)) Fail("ZELJovD_Bend_Error_ERR_0007");
  SetResult(laid.HandOut());
  ZELJov_KeepSideUtilities::SetSplittingElements(edges, sides);
  // Works on the result, so it has to follow SetResult.
  TurnIntoSheet();
  return 1;
}

// One replaced face is enough for a new body: of three faces with one canonic form, the body gets
// that form and the two originals. The orientations are read from the old body and collected in
// the same order as the faces, because CreateBody takes both lists together.
ZELBody_var ZELJovOffsetBendSurfOperator::MakeCanonic() const
{
  ZELListPtrZELCell faces;
  ZELRawCollint orientations;
  bool isExact = true;
  for (ZELCell* const face : FacesOf(GetShapeBody())) {
    ZELFace_var canonic;
    if (FAILED(ZELSmRevolFace(ZELFace_var(face)).FaceToCanonic(GetTopData(), canonic))) Fail("ZELJovD_Bend_Error_ERR_0009");
    short orientation = 1;
    GetShapeBody()->GetOrientation(face, orientation);
    faces.Append(canonic ? canonic.Get() : face);
    orientations.Append(orientation);
    isExact = isExact && !canonic;
  }
  ZELBody_var body;
  if (!isExact) ZELSHMBaseBody::CreateBody(GetFactory(), faces, orientations, 0, body);
  return body;
}

void ZELJovOffsetBendSurfOperator::TurnIntoSheet()
{
  ZELMathPoint point;
  ZELMathVector intoSheet;
  int side;
  GetMaterialDirection(GetBody3D(), GetResult(), point, intoSheet, side);
  // Only -1 asks for a reversal; with another side the result stays as it is.
  if (side != -1) return;
  const ZELJovWorkingBody wrong(GetResult());
  ZELBody_var turned;
  ZELSHMBaseBody(wrong.Get()).CreateReversedBody(turned);
  SetResult(turned);
}

void ZELJovOffsetBendSurfOperator::RequireDefinitionOfInputAndOutputObjects()
{
  for (const ZELBody_var& support : supports) AddInputBody(support);
  ZELJovBendOperator::RequireDefinitionOfInputAndOutputObjects();
}

// Both supports are written, even a missing one, after the values of the base class.
// ReadInputValues counts on exactly this order and number.
void ZELJovOffsetBendSurfOperator::WriteInputValues(ZELHVTStream& stream)
{
  ZELJovBendOperator::WriteInputValues(stream);
  for (const ZELBody_var& support : supports) stream.StreamGeometry(support);
}

void ZELJovOffsetBendSurfOperator::ReadInputValues(ZELHVTStream& stream, short version)
{
  ZELJovBendOperator::ReadInputValues(stream, version);
  for (ZELBody_var& support : supports) support = ZELBody_var(stream.UnStreamGeometry());
}

// The bodies are still null here and must be set before the operator runs.
extern "C" ZEL_EXPORT ZELTopOperator* ZELCreateZELJovOffsetBendSurfOperator(ZELGeoFactory* factory, const ZELTopData& topData)
{
  return new ZELJovOffsetBendSurfOperator(factory, topData);
}

extern "C" ZEL_EXPORT ZELTopOperator* ZELLoadZELJovOffsetBendSurfOperator(ZELHVTStream& stream, void*, short version)
{
  return LoadBendOperator<ZELJovOffsetBendSurfOperator>(stream, version);
}
