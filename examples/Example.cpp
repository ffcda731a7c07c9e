// A host in small: draws a bracket with two bent flanges and a lip, and a channel from a single profile, has the sheet-metal module build
// them folded and flat, lists the bends for the press brake, and writes all as STEP files. The flat ones are what the workshop cuts.
#include "StepFile.h"
#include "document/ZELSpecAlias.h"
#include "interfaces/ZELIJovNewWallOnEdge.h"
#include "interfaces/ZELIJov_Extrude.h"
#include "interfaces/ZELIJov_Factory.h"
#include "interfaces/ZELIJov_Wall.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELMfSynchroFailureReportMng.h"
#include "mechanical/ZELPrtDocument.h"
#include "mechanical/ZELPrtPart.h"
#include "mechanical/ZELUpdateEngine.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELOMModule.h"
#include "sheet-metal-geometry/RevolFace.h"
#include "sheet-metal-geometry/SheetSkins.h"
#include "sheet-metal/BendExtremity.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/PartParameters.h"
#include "sketcher/ZELISketch.h"
#include "technology/ZELIStmTechnologicalFactory.h"
#include <BRepBndLib.hxx>
#include <BRepBuilderAPI_MakeVertex.hxx>
#include <BRepExtrema_DistShapeShape.hxx>
#include <Bnd_Box.hxx>
#include <array>
#include <iostream>

namespace {

struct SketchPlane
{
  double origin[3], horizontal[3], vertical[3];
};

// A rectangular wall with holes of 8 mm. It follows the part's thickness; its profile is a sketch.
ZELISpecObject_var AddWall(const ZELPrtDocument& document, const SketchPlane& plane, double length, double width,
                           const std::vector<std::array<double, 2>>& holes = {})
{
  const ZELISpecObject_var sketch = ZELISketchFactory_var(document.GetContainer())->CreateSketch(plane.origin, plane.horizontal, plane.vertical);
  const ZELI2DWFFactory_var pen = sketch;
  const double corners[4][2] = {{0, 0}, {length, 0}, {length, width}, {0, width}};
  for (int corner = 0; corner < 4; ++corner) pen->CreateLine(corners[corner], corners[(corner + 1) % 4]);
  for (const std::array<double, 2>& centre : holes) pen->CreateCircle(centre.data(), 4);

  const ZELISpecObject_var wall = ZELIJov_Factory_var(document.GetContainer())->CreateWall(document.GetPart(), 0);
  ZELIJov_Wall_var(wall)->SetProfile(sketch);
  return wall;
}

// Builds the part. A feature that fails says why. One that is built may warn: that two walls run into each other, say, or that the flat
// pattern lacks a piece. The part's parameters say what is wrong with the company's files. Such a sheet must not be cut before somebody has
// looked at it.
void Update(const ZELPrtDocument& document)
{
  ZELUpdateEngine::Update(document.GetPart());
  ZELListValZELISpecObject_var features;
  ZELIMechanicalTool_var(ZELIPrtPart_var(document.GetPart())->GetMainTool())->GetFeatures(features);
  ZELISpecObject_var parameters;
  if (SUCCEEDED(ZELISmParameter_var(document.GetPart())->GetKFactorObject(parameters))) features.Append(parameters);
  for (const ZELISpecObject_var& feature : features) {
    if (const ZELMfErrUpdate_var error = ZELIUpdateError_var(feature)->GetUpdateError()) ZELError::Throw(error);
    ZELListValZELUnicodeString warnings;
    ZELIPrtContainer_var(document.GetContainer())->GetFailureReportMng()->GetReports(feature, warnings);
    for (const ZELUnicodeString& warning : warnings) std::cout << "Warning for " << ZELSpecNameOf(feature) << ": " << warning << '\n';
  }
}

// The edge of a built feature that is next to the point, as if the user had picked it.
ZELISpecObject_var PickEdge(const ZELISpecObject_var& feature, const ZELMathPoint& point)
{
  const ZELISpecObject_var result = ZELMfResult::ResultOf(feature, ZELMfView::Folded);
  ZELBody_var body;
  ZELSmModelTools::GetBodyFromSpec(result, body);
  ZELListPtrZELCell edges = CellsOf(body, 1);
  const TopoDS_Shape place = BRepBuilderAPI_MakeVertex(point).Shape();
  const auto distance = [&](const ZELCell* edge) { return BRepExtrema_DistShapeShape(edge->GetShape(), place).Value(); };
  return ZELIFeaturize_var(ZELBRepDecode(*std::ranges::min_element(edges, {}, distance), result))->Featurize(MfPermanentBody);
}

// Walls along edges, each with its bend: there is nothing to draw. They end 10 mm before the corners. Beside the bends the sheet is relieved by
// slots of 3 x 2 mm.
ZELISpecObject_var AddFlanges(const ZELPrtDocument& document, const ZELListValZELISpecObject_var& edges, double height)
{
  const ZELISpecObject_var feature = ZELIJov_Factory_var(document.GetContainer())->CreateNewWallOnEdge(document.GetPart());
  const ZELIJovNewWallOnEdge_var flanges = feature;
  flanges->SetEdgeList(edges);
  ZELISpecObject_var length;
  flanges->GetLengthParm(length);
  ZELSmParameterTools::SetLengthValueInMM(length, height);
  for (const short side : {1, 2}) flanges->SetWidthOffset(-10, side);

  ZELListValZELISpecObject_var ends;
  flanges->GetBendExtremities(ends);
  for (const ZELISpecObject_var& end : ends) {
    ZELISmBendExtremityManageParam_var(end)->SetType(ZELSmBendEnd::SquareRelief);
    ZELISmBendExtremityRelief2L_var(end)->SetRadialLength(3);
    ZELISmBendExtremityRelief2L_var(end)->SetAxialLength(2);
  }
  return feature;
}

// A channel of 60 x 25 mm: one sketch and one feature, which makes a wall of each line and a bend of each arc.
ZELISpecObject_var AddChannel(const ZELPrtDocument& document, double length)
{
  const SketchPlane plane{{0, 0, 0}, {0, 1, 0}, {0, 0, 1}};
  const ZELISpecObject_var sketch = ZELISketchFactory_var(document.GetContainer())->CreateSketch(plane.origin, plane.horizontal, plane.vertical);
  const ZELI2DWFFactory_var pen = sketch;
  const double points[6][2] = {{0, 25}, {0, 3}, {3, 0}, {57, 0}, {60, 3}, {60, 25}}, centres[2][2] = {{3, 3}, {57, 3}};
  for (const int start : {2, 0, 4}) pen->CreateLine(points[start], points[start + 1]);   // what is drawn first stays in place
  pen->CreateArc(centres[0], 3, ZELPI, 1.5 * ZELPI);
  pen->CreateArc(centres[1], 3, 1.5 * ZELPI, 2 * ZELPI);

  ZELISpecObject_var feature;
  if (FAILED(ZELIJov_Factory_var(document.GetContainer())->CreateExtrude(document.GetPart(), feature))) ZELError::Throw(ZELError::ZELGetLastError());
  const ZELIJov_Extrude_var channel = feature;
  channel->SetProfile(sketch, true, false, true);
  channel->SetLimitType(0, ZELIJov_Extrude::MidPlane);
  channel->SetLength(0, length);
  return feature;
}

void Show(const char* state, const ZELISpecObject_var& feature, const char* view, const std::string& file)
{
  ZELBody_var body;
  ZELSmModelTools::GetBodyFromSpec(ZELMfResult::ResultOf(feature, view), body);
  const ZELMeasure measure(body);
  WriteStepFile(body, file);
  std::cout << state << ": " << measure.size.x << " x " << measure.size.y << " x " << measure.size.z << " mm, volume " << measure.volume
            << " mm3, surface " << measure.area << " mm2, written to " << file << '\n';
}

ZELFace_var GetOtherSide(const ZELFace_var& face)
{
  ZELListPtrZELCell others;
  ZELSmExtractTools::GetLinkedFaces(face, others);
  return ZELFace_var(others[1]);
}

// Every bend of the part as the press brake needs it, and where its strip lies on the blank.
void ListBends(const ZELPrtDocument& document, const ZELISpecObject_var& last)
{
  const ZELIStmTechnologicalFactory_var order = ZELIJov_Factory_var(document.GetContainer())->CreateOrderProcess();
  ZELListPtrZELIStmTechnologicalProcess processes;
  if (const HRESULT status = order->CreateAllTechProcess({}, processes); FAILED(status)) ZELError::Throw(ZELError::ZELGetLastError(status));
  const ZELISpecObject_var flat = ZELMfResult::ResultOf(last, ZELMfView::Flat);
  for (ZELIStmTechnologicalProcess* const process : processes) {
    const ZELHandle<ZELStmTechnologicalBend> bend(process->GetImplementation());
    process->Release();                                    // the list hands them over
    const ZELISpecObject_var folded = ZELMfResult::ResultOf(bend->GetLastModifier(), ZELMfView::Folded);
    ZELListPtrZELCell faces, strips;
    bend->GetCells(ZELMfView::Folded, faces);
    Bnd_Box strip;
    for (ZELCell* const face : faces) ZELMfBRepServices::GetCellsOfSameLabel(face, folded, flat, strips);
    for (ZELCell* const face : strips) BRepBndLib::AddOptimal(face->GetShape(), strip, false);
    const gp_Pnt low = strip.CornerMin(), high = strip.CornerMax();

    // A bend goes up when its inner side lies on top of the blank.
    const ZELFace_var face(faces[1]), flatFace(strips[1]);
    const ZELSmRevolFace side(face), otherSide(GetOtherSide(face));
    const bool isInner = side.GetMinusRadius() < otherSide.GetMinusRadius(), isOnTop = PointOf(flatFace).z > PointOf(GetOtherSide(flatFace)).z;
    std::cout << "  " << ZELSpecNameOf(bend->GetAssociatedFeature()) << ": " << std::lround(side.GetAngle() * ZELRadianToDegree) << " degrees "
              << (isInner == isOnTop ? "up" : "down") << ", inner radius " << std::min(side.GetMinusRadius(), otherSide.GetMinusRadius())
              << " mm, K factor " << bend->GetKFactor() << ", between (" << low.X() << ", " << low.Y() << ") and (" << high.X() << ", " << high.Y()
              << ") mm\n";
  }
}

// Sheet of 1.5 mm.
void SetSheet(const ZELPrtDocument& document)
{
  const ZELISmParameter_var parameters = document.GetPart();
  parameters->CreateParameters();
  parameters->SetThickness(1.5);
  parameters->SetDefaultBendRadius(2);
  parameters->SetKFactor(0.4);
}

}

int main()
try {
  ZELUnicodeString message;
  if (!ZELOMModule::Load("ZELJovDFeature", message)) throw std::runtime_error(message);

  // A new part with its sheet-metal parameters.
  ZELPrtDocument document;
  SetSheet(document);

  const ZELISpecObject_var base = AddWall(document, {{0, 0, 0}, {1, 0, 0}, {0, 1, 0}}, 120, 80, {{20, 15}, {20, 65}, {100, 15}, {100, 65}});
  Update(document);
  AddFlanges(document, {PickEdge(base, {0, 40, 1.5}), PickEdge(base, {120, 40, 1.5})}, 30);
  const ZELISpecObject_var bracket = AddFlanges(document, {PickEdge(base, {60, 80, 1.5})}, 12);
  Update(document);

  Show("Folded", bracket, ZELMfView::Folded, "bracket-folded.step");
  Show("Flat", bracket, ZELMfView::Flat, "bracket-flat.step");
  ListBends(document, bracket);

  ZELPrtDocument second;
  SetSheet(second);
  const ZELISpecObject_var channel = AddChannel(second, 400);
  Update(second);
  Show("Channel", channel, ZELMfView::Folded, "channel-folded.step");
  Show("Its blank", channel, ZELMfView::Flat, "channel-flat.step");
  ListBends(second, channel);
}
catch (const ZELError_var& error) {
  std::cerr << error->GetNLSMessage() << '\n';
  return 1;
}
catch (const std::exception& error) {
  std::cerr << error.what() << '\n';
  return 1;
}
