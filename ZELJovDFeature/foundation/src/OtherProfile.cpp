#include "foundation/src/OtherProfile.h"
#include "geometry/ZELBody.h"
#include "mechanical/ZELBRepAccess.h"
#include "mechanical/ZELMfBRep.h"
#include "mechanical/ZELMfBRepServices.h"
#include "mechanical/ZELMfGNServices.h"
#include "sheet-metal/ModelTools.h"
#include <limits>
#include <ranges>

namespace {

constexpr double kSame = 1e-6;

using Wire = std::vector<ZELEdge*>;                        // in running order
using Pairs = std::unordered_map<ZELCell*, ZELCell*>;      // old and new; each is there once

std::vector<Wire> WiresOf(const ZELBody_var& drawn)
{
  std::vector<Wire> wires;
  for (int position = 1; position <= drawn->GetNumberOfDomains(); ++position) {
    const ZELWire_var wire = drawn->GetDomain(position);
    if (!wire) continue;
    wires.emplace_back();
    for (int edge = 1; edge <= wire->GetNumberOfEdges(); ++edge) wires.back().push_back(wire->GetEdge(edge).Get());
  }
  return wires;
}

// Arcs are the same. Of straight lines the middle of the longer one lies on the other: also where a corner was cut off, or a notch cut in.
bool LieTogether(ZELEdge* line, ZELEdge* other)
{
  if (line->GetLength() > other->GetLength()) std::swap(line, other);
  const ZELMathPoint middle = PointOf(other);
  if (!ZELLine_var(line->GetCurve()) || !ZELLine_var(other->GetCurve()))
    return middle.DistanceTo(PointOf(line)) < kSame && other->GetLength() - line->GetLength() < kSame;
  ZELVertex_var start, end;
  line->GetVertices(start, end);
  ZELMathVector direction, otherDirection;
  line->EvalTangent(line->GetParam(), direction);
  other->EvalTangent(other->GetParam(), otherDirection);
  const double detour = PointOf(start).DistanceTo(middle) + middle.DistanceTo(PointOf(end)) - line->GetLength();
  return direction.IsParallel(otherDirection) && detour < kSame;
}

// An outline with as many lines as before is the same one, moved or with other measures, unless lines that stayed tell otherwise. It may begin
// at another line and run the other way: what counts is where the lines lie.
void PairInOrder(const Wire& old, const Wire& outline, Pairs& pairs)
{
  const int count = static_cast<int>(old.size());
  if (static_cast<int>(outline.size()) != count) return;
  int firstOfNearest = 0, senseOfNearest = 0;
  double least = std::numeric_limits<double>::max();
  const auto partner = [&](int place, int first, int sense) { return outline[(first + sense * place + count) % count]; };
  for (const int sense : {1, -1})
    for (int first = 0; first < count; ++first) {
      double distance = 0;
      for (int place = 0; place < count && distance < least; ++place) {
        ZELEdge* const other = partner(place, first, sense);
        const auto known = pairs.find(old[place]);
        distance += known == pairs.end() || known->second == other ? (PointOf(old[place]) - PointOf(other)).SquareNorm() : least;
      }
      if (distance < least) least = distance, firstOfNearest = first, senseOfNearest = sense;
    }
  for (int place = 0; senseOfNearest && place < count; ++place) pairs.emplace(old[place], partner(place, firstOfNearest, senseOfNearest));
}

// A corner, or the end of an open wire, goes with the lines that meet there. Both ends of a single line have the same one: then the sides tell.
void PairCorners(const ZELBody_var& old, const ZELBody_var& drawn, Pairs& pairs)
{
  for (ZELCell* const corner : CellsOf(old, 0)) {
    const ZELListPtrZELCell lines = CellsAround(*corner, old);
    ZELListPtrZELCell others;
    for (ZELCell* const line : lines)
      if (const auto pair = pairs.find(line); pair != pairs.end()) others.Append(pair->second);
    if (others.Size() == 0 || others.Size() != lines.Size()) continue;
    for (ZELCell* const end : CellsOf(others[1], 0)) {
      const ZELListPtrZELCell around = CellsAround(*end, drawn);
      const bool meets = std::ranges::is_permutation(around, others);
      if (meets && (PointOf(end) - PointOf(others[1])) * (PointOf(corner) - PointOf(lines[1])) > 0) pairs.emplace(corner, end);
    }
  }
}

double LengthOf(const Wire& wire)
{
  double length = 0;
  for (const ZELEdge* const edge : wire) length += edge->GetLength();
  return length;
}

Pairs FindPairs(const ZELBody_var& old, const ZELBody_var& drawn)
{
  const std::vector<Wire> oldWires = WiresOf(old), wires = WiresOf(drawn);
  Pairs pairs;
  if (oldWires.empty() || wires.empty()) return pairs;     // it stands on a face
  for (ZELEdge* const line : std::views::join(oldWires))
    for (ZELEdge* const other : std::views::join(wires))
      if (LieTogether(line, other)) pairs.emplace(line, other);
  PairInOrder(*std::ranges::max_element(oldWires, {}, LengthOf), *std::ranges::max_element(wires, {}, LengthOf), pairs);
  for (const Wire& opening : oldWires)                     // where one of its lines stayed, the others have moved
    for (const Wire& other : wires)
      if (std::ranges::any_of(opening, [&](ZELEdge* line) { return pairs.contains(line) && std::ranges::count(other, pairs[line]); }))
        PairInOrder(opening, other, pairs);
  PairCorners(old, drawn, pairs);
  return pairs;
}

ZELMfName* NameOf(const ZELMfScope& scope, ZELCell* cell)
{
  ZELListPtrZELMfName names;
  scope.GetNames(cell, names);
  return names.Size() ? names[1] : nullptr;
}

}

void ZELJovFollowProfile(const ZELISpecObject_var& feature, const ZELISpecObject_var& old, const ZELISpecObject_var& profile)
{
  if (!old || !profile || old == profile) return;
  if (!ZELSmModelTools::GetBodyFromSpec(profile)) profile->Update();
  ZELMfScope *before = nullptr, *after = nullptr;
  if (FAILED(ZELMfGNServices::GetScope(old, before)) || FAILED(ZELMfGNServices::GetScope(profile, after))) return;
  const Pairs pairs = FindPairs(before->GetBody(), after->GetBody());

  std::unordered_map<ZELMfName*, ZELMfName*> successors;
  for (const auto& [cell, other] : pairs)
    if (ZELMfName *const name = NameOf(*before, cell), *const otherName = NameOf(*after, other); name && otherName)
      successors.emplace(name, otherName);
  ZELMfBRepServices::FollowSuccessors(successors, feature->GetFeatContainer(), feature);

  ZELListValZELISpecObject_var picked;
  ZELIDescendants_var(feature)->GetAllChildren(ZELIMfBRep::ClassName(), picked);
  for (const ZELIMfBRep_var reference : picked) {
    if (reference->GetSupport() != old) continue;
    const std::unique_ptr<ZELListPtrZELCell> cells(reference->GetCells(old));
    const auto pair = cells->Size() == 1 ? pairs.find((*cells)[1]) : pairs.end();
    if (pair != pairs.end()) reference->ReFeaturize(ZELBRepDecode(pair->second, profile), profile, 0);
  }
}
