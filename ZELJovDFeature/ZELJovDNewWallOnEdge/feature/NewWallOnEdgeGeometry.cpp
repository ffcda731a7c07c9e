// What the wall's values mean on the part: how far the bend reaches, where the wall begins, whether it continues the part.
#include "ZELJovDNewWallOnEdge/edges/ZELJovNewWallOnEdgeDataMembers.h"
#include "ZELJovDNewWallOnEdge/feature/ZELEJovNewWallOnEdge.h"
#include "sheet-metal/ModelTools.h"
#include "sheet-metal/ParameterManagers.h"

// Adds the tilt of the reference plane to the wall's angle, both in degrees. For a sketch on the
// other side the supplement is taken, so 60 becomes 120. A flat wall is left out of this, or its
// 180 would become 0 and it would pass for one folded back.
double ZELEJovNewWallOnEdge::GetOpenAngle(double planeAngle)
{
  const double angle = GetAngle() + planeAngle;
  ZELSmNewWallOnEdgeType type = Automatic;
  GetType(type);
  int position;
  GetPosition(position);
  return type == SketchBased && position == OtherSide && !IsFlat(angle) ? 180 - angle : angle;  // a sketch tells nothing of the skin below
}

bool ZELEJovNewWallOnEdge::IsFlat(double angle)
{
  // Only angles near 180 count, within the length tolerance read as degrees; a wall folded back at
  // 0 is not flat.
  return std::abs(angle - 180) < ZELGetDefaultTolerance().GetLength();
}

bool ZELEJovNewWallOnEdge::IsA180DegreWallOnEdge()
{
  double angle;
  return SUCCEEDED(GetEffectiveAngle(angle)) && IsFlat(angle);
}

double ZELEJovNewWallOnEdge::ComputeBendFlatLength()
{
  double offset, planeAngle, radius, thickness, kFactor = 0;
  GetPlanePosition(offset, planeAngle);
  const double angle = GetOpenAngle(planeAngle);
  GetBendRadius(radius);
  GetThickness(thickness);
  unsigned char isInTable = 0;
  // A design table goes first: if it has a row for these values, its K factor stands, and the
  // general computation below is skipped.
  if (const ZELISmManageDesignTable_var table{this}) table->GetKFactor(radius, thickness, angle, kFactor, isInTable);
  if (const ZELISmManageKFactor_var lengths{this}; lengths && !isInTable) lengths->GetKFactor(radius, angle, kFactor);
  // The arc of the neutral fibre: its radius times the angle through which the sheet is turned,
  // which is 180 less the opening. Thickness 2, K factor 0.4, radius 3 and 90 degrees give 3.8 *
  // 1.5708, about 5.97. A flat wall gives 0.
  return (thickness * kFactor + radius) * (180 - angle) * ZELDegreeToRadian;
}

// In the section across the edge, x out of the part and y from the skin from which the wall rises: the bend touches that skin below its
// centre, and the wall's inner skin runs at its radius from there.
HRESULT ZELEJovNewWallOnEdge::ComputeExtrapolationData(unsigned char& required, double& length, const ZELISpecObject_var& wanted)
{
  // Set before the first return, so that S_OK with required at 0 means that the part need not be
  // extended.
  required = 0;
  length = 0;
  ZELISpecObject_var edge = wanted;
  if (!edge) GetEdge(edge);
  if (!edge) return E_FAIL;
  double offset = 0, planeAngle = 0, radius, thickness;
  if (HasReferencePlane())
    if (const HRESULT status = ComputeReferencePlanePosition(offset, planeAngle, edge); FAILED(status)) return status;
  if (const HRESULT status = GetThickness(thickness); FAILED(status)) return status;
  const double angle = GetOpenAngle(planeAngle);
  // A flat wall must leave here, because its sine is zero and the formula for begin divides by it.
  if (!IsWithBend() || IsFlat(angle)) return S_OK;
  GetBendRadius(radius);
  int clearanceType = NoClearance, position, material;
  GetClearanceType(clearanceType);
  GetPosition(position);
  GetMaterialDir(material);

  const double sine = std::sin(angle * ZELDegreeToRadian), cosine = std::cos(angle * ZELDegreeToRadian), clearance = GetClearance();
  double x = offset, y = position == PickedSide ? 0 : -thickness;              // on the wall's plane
  if (clearanceType == MonoDir) x += clearance;
  if (clearanceType == BiDir) {
    // The plane moves out and up so that a bend whose radius equals the clearance begins right at
    // the edge at any angle, if offset is 0 and inwards is the radius. With 3 for both at 90
    // degrees, x and y become 3 and begin is 3 - 3 = 0.
    x += clearance * sine;
    y = clearance * (1 + cosine);
  }
  double inwards = radius;                                 // from that plane to the bend's centre
  // If the sheet lies between the plane and the centre, its thickness adds to the distance. For an
  // automatic wall with a plane support it is taken off instead.
  if (material == InsidePlane) inwards += IsAutomaticType() && Has(Keys::PlaneSupport) ? -thickness : thickness;
  // Solves for the centre, at height radius, that lies inwards from the plane through (x, y).
  // Offset 10, radius 3, y 0 and 90 degrees give 10 - 3 = 7, so the part must grow by 7. At 120
  // degrees it is 10 - 1.5 / 0.866, about 8.27.
  const double begin = x - (inwards + (radius - y) * cosine) / sine;
  // The bend then begins at the edge or within the part, and there is nothing to add.
  if (begin <= ZELGetDefaultTolerance().GetLength()) return S_OK;
  required = 1;
  length = begin;
  return S_OK;
}

// Common start of the two methods below: the middle of the wall's foot, still on the edge. The
// offset of the plane is returned beside it, and the callers apply it themselves.
HRESULT ZELEJovNewWallOnEdge::FindFoot(const SheetEdge*& place, ZELMathPoint& middle, double& offset, double& planeAngle)
{
  ZELISpecObject_var edge;
  ZELMathPoint start, end;
  if (const HRESULT status = GetEdge(edge); FAILED(status)) return status;
  place = FindPlace(edge);
  if (!place) return E_FAIL;
  if (const HRESULT status = GetStartAndEndPointsOfEdge(edge, start, end); FAILED(status)) return status;
  middle = Middle(start, end);
  if (IsAutomaticType()) {
    double width1, width2;
    GetWidthOffset(width1, 1);
    GetWidthOffset(width2, 2);
    // Unequal offsets move the middle by half their difference. With 10 at the start and 4 at the
    // end it goes 3 towards the start.
    middle += ZELMathDirection(end - start) * ((width2 - width1) / 2);
  }
  return GetPlanePosition(offset, planeAngle);
}

HRESULT ZELEJovNewWallOnEdge::ComputeMidPosition(ZELMathPoint& middle, ZELMathDirection& direction2)
{
  if (!IsAutomaticType() && !Has(Keys::WallProfile)) return E_FAIL;
  const SheetEdge* place = nullptr;
  ZELMathPoint foot;
  double offset, planeAngle;
  if (const HRESULT status = FindFoot(place, foot, offset, planeAngle); FAILED(status)) return status;
  direction2 = place->sideDirection;
  middle = foot + direction2 * offset;
  return S_OK;
}

HRESULT ZELEJovNewWallOnEdge::ComputeWallReferenceLine(ZELMathPoint& point, ZELMathLine& line)
{
  constexpr double kArrow = 30;                            // how far from the wall the point lies
  const SheetEdge* place = nullptr;
  ZELMathPoint foot;
  double offset, planeAngle;
  if (const HRESULT status = FindFoot(place, foot, offset, planeAngle); FAILED(status)) return status;
  int clearanceType = NoClearance, position;
  GetClearanceType(clearanceType);
  GetPosition(position);
  const ZELMathDirection &upwards = place->skinDirection, &outwards = place->sideDirection;
  foot += outwards * (offset + (clearanceType == NoClearance ? 0 : GetClearance()));
  const double angle = planeAngle * ZELDegreeToRadian;
  // With a reference plane the point lies in the direction of the wall, farther out as the offset
  // grows: at 90 degrees and offset 5 it is 35 along the skin's direction. Without one it lies 30
  // back over the part.
  point = HasReferencePlane() ? foot + (upwards * (position * std::sin(angle)) - outwards * std::cos(angle)) * (kArrow + std::abs(offset))
                              : foot - outwards * kArrow;
  line.Set(foot, (upwards ^ outwards) * position);
  return S_OK;
}

void ZELEJovNewWallOnEdge::FillDataMembers(ZELJovNewWallOnEdgeDataMembers* values)
{
  ZELISpecObject_var edge;
  GetEdge(edge);
  if (values) values->Read(ZELIJovNewWallOnEdge_var(this), edge);
}

void ZELEJovNewWallOnEdge::UpdateGlobalDataMembers(ZELJovNewWallOnEdgeGlobalDataMembers* values)
{
  if (values) values->UpdateData(ZELIJovNewWallOnEdge_var(this));
}

bool ZELEJovNewWallOnEdge::IsTangentToSupport()
{
  ZELISpecObject_var edge;
  ZELMathPoint start, end;
  ZELSmNewWallOnEdgeType type;
  // The order counts: type is read by GetType within this chain before it is compared. A Profile
  // wall never counts as tangent, nor does one whose angle or edge can't be found.
  if (!IsA180DegreWallOnEdge() || FAILED(GetType(type)) || type == Profile || FAILED(GetEdge(edge)) ||
      FAILED(GetStartAndEndPointsOfEdge(edge, start, end)))
    return false;
  const double tolerance = ZELGetDefaultTolerance().GetLength(), length = start.DistanceTo(end);
  if (type == SketchBased) return IsSketchAtEdge(edge, start, end);

  int clearanceType = NoClearance;
  double clearance;
  GetEffectiveClearanceType(clearanceType);
  GetEffectiveClearance(clearance);
  if (clearanceType != NoClearance && clearance > tolerance) return false;
  // A side drawn in by the whole edge leaves no wall on it. On an edge of 50, -50 on either side
  // answers false, while -49 passes. Each side is judged alone, not their sum.
  for (const short side : {1, 2})
    if (double offset; SUCCEEDED(GetWidthOffset(offset, side)) && -offset >= length) return false;
  return true;
}

// Whether the outline touches the edge: a corner of it lies there, or corners lie on both sides of it.
bool ZELEJovNewWallOnEdge::IsSketchAtEdge(const ZELISpecObject_var& edge, const ZELMathPoint& start, const ZELMathPoint& end)
{
  const SheetEdge* const place = FindPlace(edge);
  ZELISpecObject_var profile;
  GetWallProfile(profile);
  const ZELBody_var body = ZELSmModelTools::GetBodyFromSpec(profile);
  if (!place || !body) return false;
  const double tolerance = ZELGetDefaultTolerance().GetLength();
  const ZELMathDirection along(end - start);
  const ZELListPtrZELCell vertices = CellsOf(body, 0);
  int inLine = 0, before = 0, beyond = 0;
  for (ZELCell* const vertex : vertices) {
    const ZELMathPoint point = PointOf(vertex);
    // Only corners on the line of the edge count, measured across it from the start; the rest of
    // the outline is passed over.
    if (std::abs((point - start) * place->sideDirection) > tolerance) continue;
    ++inLine;
    before += (point - start) * along < -tolerance;
    beyond += (point - end) * along > tolerance;
  }
  // At least two corners must be in line. On an edge from 0 to 50, corners at 60 and 80 both lie
  // beyond it, so it is not touched. Corners at 20 and 60 touch it, and so do -10 and 60, which
  // span it.
  return inLine > 1 && (before + beyond < inLine || (before && beyond));
}
