// Blocks built as a sheet-metal feature is built: a shape and a result in each view, named from what they are made of.
#include "document/ZELIBuild.h"
#include "geometry/HistoryRecorder.h"
#include "geometry/TopBoolean.h"
#include "geometry/TopCreation.h"
#include "geometry/TopOffset.h"
#include "geometry/ZELGeoFactory.h"
#include "mechanical/ZELMechanicalTool.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfErrUpdate.h"
#include "mechanical/ZELMfProcReport.h"
#include "mechanical/ZELMfResult.h"
#include "mechanical/ZELPrtDocument.h"
#include "object-modeler/ZELError.h"
#include "object-modeler/ZELRegistration.h"
#include "sketcher/ZELISketch.h"
#include "support/TestBlocks.h"
#include <BRepAlgoAPI_Cut.hxx>
#include <BRepAlgoAPI_Fuse.hxx>
#include <BRepBuilderAPI_MakeFace.hxx>
#include <BRepBuilderAPI_MakePolygon.hxx>
#include <BRepBndLib.hxx>
#include <Bnd_Box.hxx>
#include <Geom_Plane.hxx>

ZEL_MODULE(ZELTestBlocks)

namespace {

// Null when the object is no geometrical element. Join takes a null part as nothing to join with,
// and MakeFace reports a null profile as empty.
ZELBody_var BodyOf(const ZELISpecObject_var& object)
{
  const ZELIGeometricalElement_var element = object;
  return element ? element->GetBodyResult() : nullptr;
}

Bnd_Box BoxOf(const TopoDS_Shape& shape)
{
  Bnd_Box box;
  BRepBndLib::Add(shape, box);
  return box;
}

void CountBuild(const ZELISpecAttrAccess_var& feature)
{
  ZELISpecAttrKey* const builds = feature->GetAttrKey("Builds");
  feature->SetInteger(builds, feature->GetInteger(builds) + 1);
}

[[noreturn]] void Fail(const char* reason)
{
  ZELError::Throw(ZELMake<ZELInputError>(reason, ""));
}

}

// Builds one view of a block in two steps. A face comes first and is stored on the extension. It
// is then thickened, joined with the body that the feature receives as input in that view, and
// stored as the feature's result. Each step fills a journal of its own that records what the cells
// were made from, and Store hands it to the report of the object that holds the body.
class TestBlockBuild : public virtual ZELIBuild
{
public:
  HRESULT Build() override
  {
    const ZELISpecObject_var extension(this);
    feature = extension->GetExtendedFeature();
    attributes = feature;
    const bool isFlat = extension->IsOfLateType("SHM_ExtensionFP");
    const char* const view = isFlat ? ZELMfView::Flat : ZELMfView::Folded;
    factory = ZELIPrtContainer_var(feature->GetFeatContainer())->GetGeometricContainer();
    // Counted in one view so that folded and flat together make one build, and before the height
    // is checked so that a failed build counts too.
    if (!isFlat) CountBuild(feature);
    if (Number("Height") <= 0) Fail("Its height must be more than 0 mm.");

    // The flat shape is moved from the folded one, so the folded view has to be built before the
    // flat one.
    const ZELISpecObject_var source = isFlat ? ZELMfResult::ShapeOf(feature, ZELMfView::Folded) : Link("Profile");
    auto journal = std::make_unique<ZELHVTJournalList>();
    const ZELBody_var shape = isFlat ? Move(BodyOf(source), *journal) : MakeFace(source, *journal);
    Store(extension, shape, {}, source, std::move(journal));

    journal = std::make_unique<ZELHVTJournalList>();
    const ZELISpecObject_var input = ZELMfResult::InputOf(feature, view);
    // A cut is thickened against the normal: a height of 5 goes from 0 to -5. The check for a
    // positive height keeps this sign meaningful.
    const double height = GetJoint() == TestJoint::Cut ? -Number("Height") : Number("Height");
    const ZELBody_var block = Run(ZELCreateThickenOp(factory, ZELTopData(nullptr, *journal), shape, 0, height));
    const bool merges = GetJoint() == TestJoint::Merged || (isFlat && GetJoint() == TestJoint::MergedFlat);
    const ZELBody_var result = Join(BodyOf(input), block, merges, *journal);
    Store(ZELMfResult::ResultOf(feature, view), result, input, extension, std::move(journal));
    return S_OK;
  }

private:
  ZELISpecObject_var Link(const char* name) const { return attributes->GetSpecObject(attributes->GetAttrKey(name)); }
  double Number(const char* name) const { return attributes->GetDouble(attributes->GetAttrKey(name)); }

  TestJoint GetJoint() const { return static_cast<TestJoint>(attributes->GetInteger(attributes->GetAttrKey("Joint"))); }

  // Takes over the operator and deletes it, also when Run throws, so the caller must not use the
  // pointer afterwards.
  static ZELBody_var Run(ZELTopOperator* created)
  {
    const std::unique_ptr<ZELTopOperator> theOperator(created);
    theOperator->Run();
    return theOperator->GetResult();
  }

  ZELBody_var Move(const ZELBody_var& body, ZELHVTJournalList& journal) const
  {
    auto* const move = ZELCreateDynTransformation(factory, ZELTopData(nullptr, journal), body);
    ZELMathTransformation down;
    // Puts the flat view 1000 mm below the folded one: z = 5 becomes -995.
    down.SetVector(ZELMathVector(0, 0, -1000));
    move->SetTransformation(down);
    return Run(move);
  }

  // The shape of the block, which lies on the side of its normal.
  ZELBody_var MakeFace(const ZELISpecObject_var& profile, ZELHVTJournalList& journal) const
  {
    // A profile that refers to a face gives a rectangle on that face. Otherwise it is read as a
    // sketch whose closed wires are filled.
    if (const ZELIMfBRep_var face = profile) return MakeFaceOn(face, journal);
    const ZELBody_var wires = BodyOf(profile);
    if (!wires || wires->GetNumberOfDomains() == 0) Fail("The profile is empty.");
    const ZELSurface_var plane = ZELISketch_var(profile)->GetAxis();
    return Run(ZELCreateShellFromClosedWire(factory, ZELTopData(nullptr, journal), wires, plane));
  }

  ZELBody_var MakeFaceOn(const ZELIMfBRep_var& reference, ZELHVTJournalList& journal) const
  {
    const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells());
    // The reference must lead to exactly one face. With none or several there is no single place
    // for the block, and the error names the reference as the sick feature.
    if (cells->Size() != 1) {
      const auto error = ZELMake<ZELMfErrUpdate>();
      error->SetDiagnostic(1, cells->Size() ? "Its face is in pieces." : "Its face is lost.");
      error->AddSickFeature(reference);
      ZELError::Throw(error);
    }
    const ZELFace_var face((*cells)[1]);
    short orientation = 1;
    BodyOf(ZELMfResult::InputOf(feature, ZELMfView::Folded))->GetOrientation(face, orientation);
    ZELMathVector u, v;
    ZELPlane_var(face->GetSurface())->GetMathPlane().GetDirections(u, v);
    ZELMathBox box;
    face->GetBoundingBox(box);
    ZELMathPoint low, high;
    box.GetLowHigh(low, high);
    // The middle of the face's bounding box: corners (0,0,5) and (10,10,5) give (5,5,5). For a
    // face of uneven outline this is not its centre of gravity.
    const gp_Pnt middle(gp_Vec(gp_Pnt(low).XYZ() + gp_Pnt(high).XYZ()).XYZ() / 2);
    const gp_Vec along = gp_Vec(u) * Number("Length") / 2, across = gp_Vec(v) * Number("Width") / 2;

    BRepBuilderAPI_MakePolygon outline;
    for (const auto& [first, second] : {std::pair(-1, -1), {1, -1}, {1, 1}, {-1, 1}})
      outline.Add(middle.Translated(along * first + across * second));
    outline.Close();
    // The block grows along this normal. With orientation 1 it is the cross product of u and v
    // turned round, with -1 the product itself, so the sign decides on which side of the face the
    // block lies.
    const Handle(Geom_Plane) plane = new Geom_Plane(middle, gp_Dir(gp_Vec(u).Crossed(gp_Vec(v)) * -orientation));
    const ZELBody_var shape = factory->CreateBody(BRepBuilderAPI_MakeFace(plane, outline.Wire()).Shape());
    ZELListPtrZELCell created;
    shape->GetAllCells(created);
    int number = 0;
    // The new cells have the same parent face, so the number is what tells them apart. It follows
    // the order of GetAllCells.
    for (ZELCell* const cell : created) journal.ReportCreation({face.Get()}, {cell}, new ZELHVTJournalInfo(++number));
    return shape;
  }

  // Only the domains that the block touches are worked on.
  ZELBody_var Join(const ZELBody_var& part, const ZELBody_var& block, bool merges, ZELHVTJournalList& journal) const
  {
    const TestJoint joint = GetJoint();
    const ZELBody_var result = factory->CreateBody(), touched = factory->CreateBody();
    const Bnd_Box box = BoxOf(block->GetShape());
    for (int position = 1; part && position <= part->GetNumberOfDomains(); ++position) {
      const ZELDomain_var domain = part->GetDomain(position);
      (joint != TestJoint::Apart && !BoxOf(domain->GetShape()).IsOut(box) ? touched : result)->AddDomain(domain);
    }

    ZELBody_var joined = block;
    if (touched->GetNumberOfDomains() > 0) {
      joined = joint == TestJoint::Cut ? Combine<BRepAlgoAPI_Cut>(touched, block, journal)
                                       : Combine<BRepAlgoAPI_Fuse>(touched, block, journal);
      if (merges) {
        ZELSimplifyOperator merge(factory, ZELTopData(nullptr, journal));
        merge.SetBody(joined);
        merge.Run();
      }
    }
    for (int position = 1; position <= joined->GetNumberOfDomains(); ++position) result->AddDomain(joined->GetDomain(position));
    // These bodies served the work in between and go once their domains are in the result. Where
    // nothing was touched, joined is the block itself, which Build does not use again.
    for (const ZELBody_var& body : {touched, joined}) factory->Remove(body);
    return result;
  }

  template <class Operation> ZELBody_var Combine(const ZELBody_var& part, const ZELBody_var& block, ZELHVTJournalList& journal) const
  {
    HistoryRecorder recorder(factory, journal);
    // Both shapes are made known before the operation and the record is finished when the new body
    // exists, as the journal links old cells to new ones. The part comes first because a cut takes
    // the second shape from the first.
    recorder.Input(part->GetShape());
    recorder.Input(block->GetShape());
    Operation operation(part->GetShape(), block->GetShape());
    recorder.Record(operation);
    const ZELBody_var body = factory->CreateBody(operation.Shape());
    recorder.Finish(body);
    return body;
  }

  // before is the body that is changed, null for a fresh shape, and source is what the new one is
  // made from. The journal and the body go in between CreateProcReport and Close, and release
  // leaves the journal to the report.
  static void Store(const ZELISpecObject_var& holder, const ZELBody_var& body, const ZELISpecObject_var& before,
                    const ZELISpecObject_var& source, std::unique_ptr<ZELHVTJournalList> journal)
  {
    const ZELIMfProcReport_var report = holder;
    report->CreateProcReport(nullptr, {before, source}, {}, 0, {});
    report->TakeJournal(journal.release());
    report->StoreBody(body, ZELListValZELBaseUnknown_var{source}, 0, holder);
    report->Close();
  }

  // Set at the start of Build, so the helpers that read them must not be called earlier. The first
  // two are the same object under two interfaces.
  ZELISpecObject_var feature;
  ZELISpecAttrAccess_var attributes;
  ZELGeoFactory_var factory;
};
ZEL_DIRECT(ZELIBuild, TestBlockBuild, "TestBlock_ExtFD", "TestBlock_ExtFP")

// Brings what it generates up to date, also behind a failure.
class TestRowBuild : public virtual ZELIBuild
{
public:
  HRESULT Build() override
  {
    CountBuild(ZELISpecObject_var(this));
    ZELListValZELISpecObject_var blocks;
    ZELINewDescendants_var(this)->GetDescendants(ZELMechanicalTool::ClassName(), blocks);
    const ZELMechanicalTool_var tool = blocks[1];
    blocks.RemoveAll();
    tool->GetFeatures(blocks);
    HRESULT status = S_OK;
    // A failing block does not stop the others, and the first error is the one returned: if blocks
    // 1 and 3 fail, 2 is still updated and the status tells of 1.
    for (const ZELISpecObject_var& block : blocks)
      try {
        block->Update();
      }
      catch (const ZELError_var& error) {
        if (SUCCEEDED(status)) status = ZELError::GetReturn(2, error);
      }
    return status;
  }
};
ZEL_DIRECT(ZELIBuild, TestRowBuild, "TestRow")
