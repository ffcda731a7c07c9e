// Single bends of an extrusion that unfold with a K factor, a bend allowance or a bend deduction of their own. Four lists of the feature
// belong together: the bends, and for each kind of value one parameter a bend.
#include "ZELJovDFeature_Model_Extrude/src/ZELJov_ExtrudeProfileTools.h"
#include "ZELJovExtrusion/src/ExtrusionCorner.h"
#include "ZELJovExtrusion/src/ZELJovExtrusionImpl.h"
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "document/ZELLifeCycleObject.h"
#include "foundation/src/ZELJovAttributes.h"
#include "foundation/src/ZELJovFeatureTools.h"
#include "geometry/ZELBody.h"
#include "knowledge/ZELIPwuParmFactory.h"
#include "mechanical/GivenElements.h"
#include "mechanical/ZELMfBRep.h"
#include "sheet-metal/BendLength.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"
#include "sheet-metal/PartParameters.h"
#include <memory>

using Keys = ZELKeySetZELJovCatalogueStartUps;

namespace {

// The kinds of values, in the order of the develop types.
struct Kind
{
  // Gives the key of the attribute that holds the parameters of this kind.
  ZELJovAttributes::Key list;
  const char* name;
  // Also tested by SetLocalKFactor before anything is created, so a value out of range leaves no
  // trace in the lists.
  ZELPwuRange range;
};
// A kind is a number from 1 to 3, and its entry stands at kind - 1. The order must therefore stay
// K factor, allowance, deduction, as in the array that GetValues returns. A deduction may be
// negative, an allowance may not.
const Kind kKinds[] = {
  {Keys::GetKeyZELJov_ExtrusionExtrude_KFactorList, "Local KFactor", {0, ZELPwuRange::Included, 1, ZELPwuRange::Included, 0.1}},
  {Keys::GetKeyZELJov_ExtrusionExtrude_AllowanceList, "Local bend allowance",
   {0, ZELPwuRange::Included, ZELJovLongestLength, ZELPwuRange::None, 1}},
  {Keys::GetKeyZELJov_ExtrusionExtrude_DeductionList, "Local bend deduction",
   {-ZELJovLongestLength, ZELPwuRange::None, ZELJovLongestLength, ZELPwuRange::None, 1}},
};
// Position n in this list belongs to position n in the parameter lists, so entries must be added
// and removed in all of them together.
constexpr auto kBends = Keys::GetKeyZELJov_ExtrusionExtrude_CellsForKFactor;

// Compares addresses, so the argument must be an entry of kKinds itself; a copy of the first entry
// would count as a length.
bool IsLength(const Kind& kind) { return &kind != kKinds; }

// A value of each kind that makes the bend as long as the given one.
std::array<double, 3> GetValues(const BendLength& length, int kind, double value)
{
  // The given value is first turned into a K factor, from which the other two follow.
  double kFactor = value;
  if (kind == ZELISmRootManageKFactor::ByAllowance) kFactor = length.GetKFactorOfAllowance(value);
  if (kind == ZELISmRootManageKFactor::ByDeduction) kFactor = length.GetKFactorOfDeduction(value);
  // A length may call for a K factor outside 0 to 1. If a deduction leads to 1.2, the K factor and
  // the allowance are those for 1, while the deduction is put back below exactly as it was given.
  kFactor = std::clamp(kFactor, 0., 1.);
  std::array values = {kFactor, length.GetAllowance(kFactor), length.GetDeduction(kFactor)};
  values[kind - 1] = value;
  return values;
}

// Appends a new parameter to the list of its kind.
ZELISpecObject_var AddParameter(const ZELISpecObject_var& extrusion, const Kind& kind, double value)
{
  const ZELIPwuParmFactory_var factory = extrusion->GetFeatContainer();
  // Lengths are created from a thousandth of the value, so 12 becomes 0.012; a K factor has no
  // unit and goes in as it is.
  const ZELIPwuParm_var parameter = IsLength(kind) ? factory->CreateLength(kind.name, value / 1000) : factory->CreateReal(kind.name, value);
  parameter->SetRange(kind.range);
  const ZELISpecAttrAccess_var attributes = extrusion;
  attributes->SetSpecObject(kind.list(attributes), parameter);
  // As a descendant of the extrusion, the parameter belongs to it and not just to the list.
  ZELINewDescendants_var(extrusion)->Append(parameter);
  return parameter;
}

// Allowances and deductions exist where the develop type can be chosen.
bool HasAllKinds(const ZELISpecObject_var& extrusion)
{
  const ZELISmManageKFactor_var own = extrusion;
  ZELISpecObject_var type, kFactor;
  if (!own) return false;
  own->GetDevelopTypeParm(type);
  own->GetKFactorParm(kFactor);
  // Without a parameter for the type, a K factor parameter still counts if it hangs directly on
  // this extrusion and not on another object.
  return type || (kFactor && kFactor->GetFather() == extrusion);
}

}

// True if the reference has cells and all of them are bends of the present profile. An arc counts
// in any case. A vertex counts only with automatic bends switched on, and if exactly two edges
// meet there at a sharp angle; the free end of an open profile has one edge and is refused. A
// missing profile body or reference gives false.
bool MeansBend(ZELIJov_Extrude& extrusion, const ZELISpecObject_var& bend)
{
  ZELISpecObject_var profile;
  ZELBody_var drawn;
  bool hasAutomaticBends = false;
  extrusion.GetProfile(profile);
  extrusion.GetAutomaticBend(hasAutomaticBends);
  ZELSmModelTools::GetBodyFromSpec(profile, drawn);
  const ZELIMfBRep_var reference = bend;
  if (!drawn || !reference) return false;
  const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells());
  // The size is tested first because all_of is true for an empty list.
  return cells->Size() > 0 && std::ranges::all_of(*cells, [&](ZELCell* cell) {
    if (!cell->IsIn(drawn)) return false;
    if (const ZELEdge_var edge{cell}) return static_cast<bool>(ZELPCircle_var(edge->GetCurve()->GetSupport()));
    ZELListPtrZELCell edges;
    cell->GetBoundedCells(drawn, edges);
    return hasAutomaticBends && cell->GetDimension() == 0 && edges.Size() == 2 &&
           IsSharp(ZELVertex_var(cell), ZELEdge_var(edges[1]), ZELEdge_var(edges[2]));
  });
}

// How long a corner or an arc of the profile becomes. A corner has the radius of the part, and one that is gone for a while counts as square.
static BendLength LengthOf(ZELIJov_Extrude& extrusion, const ZELISpecObject_var& bend)
{
  ZELISpecObject_var profile;
  ZELBody_var drawn;
  double thickness = 0, radius = 0;
  extrusion.GetProfile(profile);
  extrusion.GetThickness(thickness);
  ZELSmModelTools::GetBodyFromSpec(profile, drawn);
  ZELSmSMParameters(ZELISpecObject_var(&extrusion)).GetDefaultRadius(radius);
  // From here on the first cell exists and is an arc or a vertex with two edges, which the code
  // below relies on.
  if (!MeansBend(extrusion, bend)) return {radius, thickness, 90};
  const std::unique_ptr<ZELListPtrZELCell> cells(ZELIMfBRep_var(bend)->GetCells());
  if (const ZELEdge_var edge{(*cells)[1]}) {
    ZELMathPoint centre;
    double drawnRadius = 0, angle = 0;
    short orientation = 1;
    ZELJov_ExtrudeProfileTools::GetArcData(edge, centre, drawnRadius, angle);
    drawn->GetOrientation(edge, orientation);
    // The share of the sheet that lies inside the arc, as a length. With half of a thickness of 2
    // inside, a drawn radius of 5 leaves an inner radius of 4.
    const double inside = ZELJov_ExtrudeProfileTools::GetPartInside(extrusion, edge, orientation) * thickness;
    // The last value is the angle between the two sides, not the turn: an arc of 60 degrees gives
    // 120.
    return {drawnRadius - inside, thickness, 180 - angle * ZELRadianToDegree};
  }
  const ZELVertex_var corner((*cells)[1]);
  // The tangent of an edge at the corner, turned so that it points away from the corner. Otherwise
  // the angle between two edges would depend on the directions in which they were drawn; a
  // straight line on would give 0 instead of 180.
  const auto leave = [&](ZELCell* cell) {
    const ZELEdge_var edge(cell);
    ZELVertex_var start, end;
    ZELMathVector along;
    edge->GetVertices(start, end);
    edge->EvalTangent(edge->GetParamOf(corner), along);
    return corner == start ? along : -along;
  };
  ZELListPtrZELCell edges;
  corner->GetBoundedCells(drawn, edges);
  return {radius, thickness, leave(edges[1]).GetAngleTo(leave(edges[2])) * ZELRadianToDegree};
}

// Works as a switch. A bend that already has values loses them, and the parameter stays null; a
// new bend gets its parameters, and the one of the given kind is handed back.
HRESULT ZELJovExtrusionImpl::SetLocalKFactor(const ZELISpecObject_var& bend, double value, ZELISpecObject_var& parameter, int kind)
{
  parameter = nullptr;
  const ZELISpecObject_var extrusion(this);
  // The kind is used as an index below, so it must be from 1 to 3.
  if (!ZELIMfBRep_var(bend) || kind < 1 || kind > 3) return E_FAIL;
  ZELListValZELISpecObject_var bends;
  if (const HRESULT status = ZELJovAttributes(this).Get(kBends, bends); FAILED(status)) return status;
  if (FindSame(bends, bend)) return RemoveLocalValues(bend);

  if (!MeansBend(*this, bend) || !kKinds[kind - 1].range.Allows(value)) {
    ZELMfDeleteUnused(bend);                               // made for this call
    return E_FAIL;
  }

  if (const HRESULT status = ZELJovAttributes(this).Set(kBends, bend); FAILED(status)) return status;
  // The K factor is stored in either case; the two lengths are added only if the extrusion has a
  // choice of develop type.
  const int count = HasAllKinds(extrusion) ? 3 : 1;
  const std::array<double, 3> values = GetValues(LengthOf(*this, bend), kind, value);
  for (int each = 1; each <= count; ++each) {
    const ZELIPwuParm_var own = AddParameter(extrusion, kKinds[each - 1], values[each - 1]);
    if (each != kind) continue;
    // Writing the value back changes no number but marks the parameter as valuated.
    // GetLocalKFactors leaves such a value alone and recomputes the others.
    own->Valuate(own->GetValue()->AsReal());               // this one is given
    parameter = own;
  }
  return S_OK;
}

// Takes the bend and its parameters out of the lists at the same position, so that the later
// entries stay in step.
HRESULT ZELJovExtrusionImpl::RemoveLocalValues(const ZELISpecObject_var& bend)
{
  const ZELISpecAttrAccess_var extrusion(this);
  ZELListValZELISpecObject_var bends;
  ZELJovAttributes(this).Get(kBends, bends);
  const int position = FindSame(bends, bend);
  if (!position) return E_FAIL;
  ZELJovAttributes(this).Remove(kBends, position);
  for (const Kind& kind : kKinds) {
    ZELListValZELISpecObject_var parameters;
    ZELJovAttributes(this).Get(kind.list, parameters);
    // The lists of allowances and deductions can be empty or shorter than the list of bends.
    if (position > parameters.Size()) continue;
    extrusion->RemoveValue(kind.list(extrusion), position);
    // The local list still holds the parameter after its entry is gone, so it can be deleted after
    // it was taken out of the attribute.
    if (const LifeCycleObject_var parameter = parameters[position]) parameter->remove(0);
  }
  // The stored reference and the one passed in can be different objects for the same bend, so both
  // are offered for deletion.
  for (const ZELISpecObject_var& each : {bends[position], bend}) ZELMfDeleteUnused(each);
  return S_OK;
}

// Appends bends and parameters in matching order. If the second of three parameters is gone, two
// pairs come back, so positions in these lists may differ from those in the attributes. An unknown
// kind finds no parameters and fails as soon as there are bends.
HRESULT ZELJovExtrusionImpl::GetLocalParameters(ZELListValZELISpecObject_var& bends, ZELListValZELISpecObject_var& parameters, int kind)
{
  ZELListValZELISpecObject_var ownBends, ownParameters;
  if (const HRESULT status = ZELJovAttributes(this).Get(kBends, ownBends); FAILED(status)) return status;
  if (kind >= 1 && kind <= 3) ZELJovAttributes(this).Get(kKinds[kind - 1].list, ownParameters);
  if (ownBends.Size() != ownParameters.Size()) {
    bends.RemoveAll();
    parameters.RemoveAll();
    return E_FAIL;
  }
  for (int position = 1; position <= ownBends.Size(); ++position) {
    if (!ownBends[position] || !ownParameters[position]) continue;             // one of them was deleted
    bends.Append(ownBends[position]);
    parameters.Append(ownParameters[position]);
  }
  return S_OK;
}

// A bend that is no longer in the profile keeps its place in the lists, where it can be replaced. A length that nobody has given is the one
// of the K factor, also in a thicker sheet.
HRESULT ZELJovExtrusionImpl::GetLocalKFactors(ZELListPtrZELCell& bends, ZELRawColldouble& values)
{
  const ZELISmRootManageKFactor_var own(this);
  const int kind = own ? own->GetDevelopType() : 1;
  ZELListValZELISpecObject_var references, parameters, listed, kFactors;
  if (const HRESULT status = GetLocalParameters(references, parameters, kind); FAILED(status)) return status;
  GetLocalParameters(listed, kFactors, 1);
  for (int position = 1; position <= references.Size(); ++position) {
    // Each call above may have skipped different entries, so the K factor is found by its bend and
    // not by position.
    const int same = listed.Locate(references[position]);
    if (!same || ZELIPwuParm_var(parameters[position])->HasBeenValuated()) continue;
    const double kFactor = ZELIParmAsStored_var(kFactors[same])->GetStoredValue();
    // The K factor is the source, and the length for the present thickness and radius follows from
    // it. For kind 1 the same K factor is written back.
    ZELIParmAsStored_var(parameters[position])->SetStoredValue(GetValues(LengthOf(*this, references[position]), 1, kFactor)[kind - 1]);
  }
  ZELISpecObject_var profile;
  ZELBody_var body;
  GetProfile(profile);
  ZELSmModelTools::GetBodyFromSpec(profile, body);
  for (int position = 1; position <= references.Size(); ++position) {
    const ZELIMfBRep_var reference = references[position];
    const std::unique_ptr<ZELListPtrZELCell> cells(reference ? reference->GetCells() : new ZELListPtrZELCell);
    // A reference can stand for several cells. The value is repeated for each of them, which keeps
    // both lists equally long.
    for (ZELCell* const cell : *cells) {
      if (!body || !cell->IsIn(body)) continue;
      bends.Append(cell);
      values.Append(ZELIParmAsStored_var(parameters[position])->GetStoredValue());
    }
  }
  return S_OK;
}

HRESULT ZELJovExtrusionImpl::CreateLocalAllowanceAndDeduction()
{
  const ZELISpecObject_var extrusion(this);
  const ZELISmRootManageKFactor_var own = extrusion;
  ZELISpecObject_var type;
  if (own) own->GetDevelopTypeParm(type);
  ZELListValZELISpecObject_var bends, kFactors, allowances;
  ZELJovAttributes(this).Get(kBends, bends);
  ZELJovAttributes(this).Get(kKinds[0].list, kFactors);
  ZELJovAttributes(this).Get(kKinds[1].list, allowances);
  // Existing allowances mean that the lists were already filled, so a second call adds no
  // duplicates.
  if (!type || allowances.Size()) return S_OK;
  for (int position = 1; position <= bends.Size(); ++position) {
    const ZELIParmAsStored_var kFactor = kFactors[position];
    // A bend whose K factor is missing is computed with 0.5 and not skipped, since a gap would
    // shift the values of the bends after it.
    const std::array<double, 3> values = GetValues(LengthOf(*this, bends[position]), 1, kFactor ? kFactor->GetStoredValue() : 0.5);
    // These are indexes into kKinds, so 1 is the allowance and 2 the deduction.
    for (const int kind : {1, 2}) AddParameter(extrusion, kKinds[kind], values[kind]);
  }
  return S_OK;
}
