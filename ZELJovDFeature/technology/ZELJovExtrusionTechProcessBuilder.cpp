/*
 * Turns the curved faces of one extrusion into manufacturing processes. The constructor fetches
 * the folded shape, input and output with their bodies, and everything after it works from these.
 * Building walks the faces of the shape, finds each curved one in the output, and leaves out those
 * whose link to another feature's bend does not fit the flag. A cylinder then gets its K factor,
 * supports and name, while another curved face may become a free form. The update check uses the
 * same search for foreign bends, but only compares them with a process. The joint with the part is
 * kept between bends.
 */
#include "technology/ZELJovExtrusionTechProcessBuilder.h"
#include "ZELJovExtrusion/src/ZELJovBodyCellMatcher.h"
#include "foundation/src/ZELJovWorkingBody.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfGNServices.h"
#include "mechanical/ZELMfResult.h"
#include "sheet-metal-geometry/ReadValues.h"
#include "sheet-metal-geometry/SheetTools.h"
#include "sheet-metal-geometry/SheetWrappers.h"
#include "sheet-metal/BaseComponent.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/Settings.h"
#include "technology/BendProcess.h"

namespace {

enum class Form { Plane, Cylinder, Free };

Form FormOf(ZELIn<ZELCell> cell)
{
  // The cell has to be a face, as the surface is read straight from the cast.
  const ZELFace_var face(cell.Get());
  const ZELSHMBaseSurface surface(face->GetSurface());
  return surface.IsPlanar() ? Form::Plane : surface.IsCylindrical() ? Form::Cylinder : Form::Free;
}

}

ZELJovExtrusionTechProcessBuilder::ZELJovExtrusionTechProcessBuilder(const ZELISpecObject_var& extrusion) : feature(extrusion)
{
  // A feature without this interface leaves all bodies null, and building and updating then end in
  // FailWithoutProcess.
  const ZELISHMBaseComponent_var component = feature;
  if (!component) return;
  component->GetShape(shape, ZELMfView::Folded);
  component->GetResultIN(input, ZELMfView::Folded);
  component->GetResultOUT(output, ZELMfView::Folded);
  ZELSmModelTools::GetBodyFromSpec(shape, shapeBody);
  ZELSmModelTools::GetBodyFromSpec(input, inputBody);
  ZELSmModelTools::GetBodyFromSpec(output, outputBody);
}

HRESULT ZELJovExtrusionTechProcessBuilder::BuildProcesses(ZELListPtrZELIStmTechnologicalProcess& created, bool continuedBends)
{
  // The input body is not asked for here: the first feature of a part has none and still has
  // bends.
  if (!shapeBody || !outputBody) return FailWithoutProcess(feature);
  const ZELISmFeatureReadValues_var values = feature;
  ZELListPtrZELCell faces = CellsOf(shapeBody, 2);
  for (ZELCell* const cell : faces) {
    const Form form = FormOf(cell);
    if (form == Form::Plane) continue;
    // Either skin will do for the process itself. A curved face that is on neither fails the whole
    // call, and processes appended before it stay in the list.
    const ZELFace_var face(cell), made = FindInResult(face, true);
    if (!made) return FailWithoutProcess(feature);
    bool extended = false;
    // The status can be ignored: it is a failure only without a face or an output body, and both
    // were checked above.
    IsBendExtendedByOtherFeature(made, extended);
    // Calls with false and with true share the faces out between them, so no face gets two
    // processes. Only cylinders can be extended, so free forms come with false alone.
    if (extended != continuedBends) continue;

    BendProcess bend;
    bend.faces = {made.Get()};
    if (form == Form::Cylinder) {
      // Values are read with the face of the shape, while the process holds the faces of the
      // result.
      if (const HRESULT status = values->GetKFactor(bend.kFactor, shape, face); FAILED(status)) return status;
      if (const HRESULT status = FindSupports(face, bend.firstSupports, bend.secondSupports); FAILED(status)) return status;
      GetProcessName(shape, face, bend.name);
      if (const HRESULT status = AddBendProcess(feature, bend, created); FAILED(status)) return status;
    }
    else if (ZELSHMTechnologicalServices::IsExtractFreeFormTechActive()) {
      const auto process = ZELMake<ZELStmTechnologicalFreeForm>(feature);
      values->GetKFactor(bend.kFactor, shape, face);
      process->SetKFactor(bend.kFactor);
      process->SetCell(ZELMfView::Folded, made);
      // This reference keeps the process alive when the local handle lets go at the end of the
      // block.
      process->AddRef();
      created.Append(process.Get());
    }
  }
  return S_OK;
}

// The neighbours in the extrusion. A bend at an end of the profile has only one there, and may join the part with its other side.
HRESULT ZELJovExtrusionTechProcessBuilder::FindSupports(ZELIn<ZELFace> bend, ZELListPtrZELCell& first, ZELListPtrZELCell& second)
{
  ZELListPtrZELCell neighbours;
  bend->GetAdjacentCells(shapeBody, neighbours);
  neighbours.RemoveDuplicates();
  // More than two neighbours cannot be told apart as a first and a second side.
  if (neighbours.Size() > 2) return E_FAIL;
  for (int place = 1; place <= neighbours.Size(); ++place) {
    // Supports are looked for on the second skin only, so that both lie on the same side of the
    // sheet.
    const ZELFace_var made = FindInResult(ZELFace_var(neighbours[place]), false);
    if (!made) return E_FAIL;
    (place == 1 ? first : second).Append(made.Get());
  }
  if (neighbours.Size() == 2) return S_OK;

  ZELListPtrZELCell inPart;
  if (const HRESULT status = FindSupportInPart(bend, inPart); FAILED(status)) return status;
  // The face of the part becomes the first support and the neighbour in the extrusion moves to
  // second. With nothing in the part, the bend keeps its single support.
  if (inPart.Size()) second = std::exchange(first, inPart);
  return S_OK;
}

HRESULT ZELJovExtrusionTechProcessBuilder::FindSupportInPart(ZELIn<ZELFace> bend, ZELListPtrZELCell& support)
{
  // Worked out for the first bend that lacks a neighbour, then used again for the others.
  if (!joint) {
    joint.emplace();
    if (const HRESULT status = FindJoint(*joint); FAILED(status)) return status;
  }
  // The ends of a bend may touch the part too, along arcs.
  const auto runsAlongLine = [&](int place) {
    const ZELEdge_var edge(joint->shapeEdges[place]);
    return edge && ZELLine_var(edge->GetCurve());
  };
  // The lists of the joint run in parallel and count from 1, and 0 means not found. One face may
  // be listed several times, so the search goes on behind each place whose edge is no line.
  int place = joint->shapeFaces.Locate(bend.Get());
  while (place && !runsAlongLine(place)) place = joint->shapeFaces.Locate(bend.Get(), place + 1);
  // The profile simply ends here. That is no error, unlike a joint whose face is missing from the
  // result below.
  if (!place) return S_OK;
  ZELListPtrZELCell found;
  // The joint knows faces of the input, but supports must be faces of the output. One face may
  // have become several there, and all of them are taken.
  ZELMfBRepServices::GetCellsOfSameLabel(joint->partFaces[place], input, output, found);
  for (ZELCell* const face : found) {                      // on the same side of the sheet as the neighbours in the extrusion
    // Stays null for a face on the second skin or one without a linked face, and then the face
    // itself is taken.
    ZELFace_var linked;
    if (SheetSkins::GetKind(face) != ZELSmSecondSkin) ZELSmExtractTools::GetLinkedFace(ZELFace_var(face), linked);
    support.Append(linked ? linked.Get() : face);
  }
  return support.Size() ? S_OK : E_FAIL;
}

HRESULT ZELJovExtrusionTechProcessBuilder::FindJoint(Joint& found) const
{
  const ZELSoftwareConfiguration_var configuration = ZELSHMSoftwareConfiguration(feature).GetConfiguration();
  ZELJovBodyCellMatcher matcher(configuration.Get(), nullptr);
  ZELBody_var split, profile;
  if (const HRESULT status = matcher.SplitShellsAndWires(shapeBody, split, profile); FAILED(status)) return status;
  const ZELJovWorkingBody shells(split), wires(profile);
  // Without wires or without a part before it, the extrusion joins nothing. The lists stay empty,
  // which the caller reads as a free end.
  if (!profile || profile->GetNumberOfDomains() == 0 || !inputBody) return S_OK;
  if (const HRESULT status = ZELSmModelTools::GetPartThickness(feature, matcher.thickness); FAILED(status)) return status;
  // The matcher fills these as well, but the joint has no use for them.
  ZELListPtrZELCell partEdges, sideFaces;
  return matcher.MatchProfileCells(profile, inputBody, split, partEdges, found.partFaces, sideFaces, found.shapeEdges, found.shapeFaces);
}

ZELFace_var ZELJovExtrusionTechProcessBuilder::FindInResult(ZELIn<ZELFace> ofShape, bool onEitherSkin) const
{
  // The second skin goes first, so a face found on both comes from there even when either would
  // do.
  const ZELFace_var found = ZELSmTopoTools::FindShapeFaceInResultOUT(shape, output, ofShape, ZELSmSecondSkin);
  return found || !onEitherSkin ? found : ZELSmTopoTools::FindShapeFaceInResultOUT(shape, output, ofShape, ZELSmFirstSkin);
}

HRESULT ZELJovExtrusionTechProcessBuilder::GetProcessName(const ZELISpecObject_var& ofShape, ZELIn<ZELFace> face, ZELUnicodeString& name) const
{
  name.clear();
  ZELMfScope* scope = nullptr;
  ZELListPtrZELMfName names, components;
  // A face without a name is no error: the result is S_OK with an empty text.
  if (FAILED(ZELMfGNServices::GetScope(ofShape, scope)) || FAILED(scope->GetNames(face, names)) || names.Size() == 0) return S_OK;
  names[1]->GetComponents(components);
  for (int place = 1; place <= components.Size(); ++place) {
    ZELUnicodeString label;
    components[place]->GetLabel(label);
    // The labels "Extrusion.1.2", "Line.1" and "Line.2" give "Extrusion.1.2(Line.1)(Line.2)".
    name += place == 1 ? label : "(" + label + ")";
  }
  return S_OK;
}

ZELListPtrZELCell ZELJovExtrusionTechProcessBuilder::GetForeignNeighbours(ZELIn<ZELFace> inResult) const
{
  ZELListPtrZELCell neighbours, foreign;
  inResult->GetAdjacentCells(outputBody, neighbours);
  for (ZELCell* const neighbour : neighbours) {
    if (FormOf(neighbour) != Form::Cylinder || FAILED(AreContiguousOnSameCylinder(inResult, ZELFace_var(neighbour)))) continue;
    const ZELIBRepAccess_var access = ZELBRepDecodeCellInBody(neighbour, outputBody);
    const ZELISpecObject_var maker = access ? access->GetFeature() : nullptr;
    // A neighbour counts only if its maker can have processes of its own. A maker that was not
    // found drops out here too, since the conversion of null is null.
    if (maker != feature && ZELIStmTechnologicalFactory_var(maker)) foreign.Append(neighbour);
  }
  return foreign;
}

HRESULT ZELJovExtrusionTechProcessBuilder::IsBendExtendedByOtherFeature(ZELIn<ZELFace> inResult, bool& extended) const
{
  extended = false;
  if (!inResult || !outputBody) return E_FAIL;
  extended = GetForeignNeighbours(inResult).Size() > 0;
  return S_OK;
}

HRESULT ZELJovExtrusionTechProcessBuilder::AreContiguousOnSameCylinder(ZELIn<ZELFace> a, ZELIn<ZELFace> b)
{
  // Failure is the plain answer "no" here, also for null or flat faces. Callers skip such a pair
  // and report nothing.
  if (!a || !b || FormOf(a) != Form::Cylinder || FormOf(b) != Form::Cylinder) return E_FAIL;
  ZELListPtrZELCell common;
  a->GetCommonCells(b, 0, 1, common);
  // Two bends in a row along one axis share the cylinder but do not touch, so they are not
  // contiguous.
  if (common.Size() == 0) return E_FAIL;
  return ZELSHMBaseSurface(a->GetSurface()).IsSame(ZELSHMBaseSurface(b->GetSurface())) ? S_OK : E_FAIL;
}

HRESULT ZELJovExtrusionTechProcessBuilder::UpdateProcesses(bool& affected, ZELStmTechnologicalProcess* process)
{
  affected = false;
  if (!shapeBody || !outputBody) return FailWithoutProcess(feature);
  ZELListPtrZELCell covered;
  if (process) {
    if (!process->GetLastModifier()) return E_FAIL;
    ZELStmTechnologicalBend* copy = nullptr;
    // A clone is brought to the state of this feature, so the process that was passed in stays as
    // it is.
    if (FAILED(ZELStmTechnologicalBend::Clone(feature, process, copy))) return E_FAIL;
    const auto clone = ZELHandle<ZELStmTechnologicalBend>::Adopt(copy);
    // A process that cannot be carried over to this feature is not affected by it, hence S_OK with
    // false.
    if (process->GetLastModifier() != feature && FAILED(clone->LocalUpdate(feature, process->GetLastModifier()))) return S_OK;
    clone->GetCells(ZELMfView::Folded, covered);
  }
  for (ZELCell* const face : CellsOf(shapeBody, 2)) {
    // Unlike in building, a cylinder that is not on the second skin is passed over without
    // failing.
    const ZELFace_var made = FormOf(face) == Form::Cylinder ? FindInResult(ZELFace_var(face), false) : nullptr;
    if (!made) continue;
    for (ZELCell* const neighbour : GetForeignNeighbours(made)) {
      ZELFace_var linked;
      ZELSmExtractTools::GetLinkedFace(ZELFace_var(neighbour), linked);
      // The process may hold the neighbour by either of its two linked faces, so both are looked
      // up. Without a process, one foreign neighbour is enough.
      affected = affected || !process || covered.Locate(neighbour) || covered.Locate(linked.Get());
    }
  }
  return S_OK;
}
