/*
 * Holds a plane, the elements drawn on it as children, and the memory that lets both follow the
 * part. Points are kept in the plane's own coordinates, so a new axis carries the whole drawing
 * along, and points themselves move just for edges and lengths. The following works by
 * differences: settled frames for the support, remembered edge ends in the constraints, and the
 * first and followed values of the lengths. Each of these must be renewed once its move is done,
 * or the move would be made twice.
 */
#pragma once
#include "geometry/ZELSurface.h"
#include "sketcher/ZELConstructionFeature.h"
#include "sketcher/ZELISketch.h"
#include <optional>

ZEL_DECLARE(ZEL2DConstraint)
ZEL_DECLARE(ZEL2DCurve)
ZEL_DECLARE(ZEL2DPoint)
ZEL_DECLARE(ZELSketch)

class ZELSketch : public ZELConstructionFeature, public virtual ZELISketch, public virtual ZELI2DWFFactory,
                  public virtual ZELISketchAutoConstraint
{
  ZEL_INTERFACE(ZELSketch)
public:
  ZELSketch(const ZELIContainer_var&, const ZELMathPlane&);

  void GetAbsoluteAxis(double origin[3], double horizontal[3], double vertical[3]) override;
  HRESULT SetAbsoluteAxis(const double origin[3], const double horizontal[3], const double vertical[3]) override;
  ZELI2DAxis_var GetAxis() override;
  HRESULT GetSupport(ZELISpecObject_var&) override;
  HRESULT SetSupport(const ZELISpecObject_var&) override;
  HRESULT OpenEdition() override { return S_OK; }
  HRESULT CloseEdition() override { return S_OK; }
  HRESULT FollowLength(const ZELISpecObject_var&, const ZELMathVector& whole,
                       const std::vector<std::pair<ZELMathPoint, std::array<ZELMathVector, 2>>>& corners, bool isExact) override;
  HRESULT WarnUntilRedrawn(const ZELUnicodeString&) override;
  HRESULT GetStatus(int&) override;
  ZELListValZELISpecObject_var GetComponents(const char* className) override;

  ZELISpecObject_var CreatePoint(const double uv[2]) override;
  ZELISpecObject_var CreateLine(const double start[2], const double end[2]) override;
  ZELISpecObject_var CreateCircle(const double centre[2], double radius) override;
  ZELISpecObject_var CreateArc(const double centre[2], double radius, double startAngle, double endAngle) override;
  HRESULT Project(const ZELISpecObject_var&, ZELListValZELISpecObject_var& created) override;
  ZELISpecObject_var CreateConstraint(const ZELISpecObject_var&, const ZELISpecObject_var&, int kind) override;

  HRESULT Constrain(const ZELListValZELISpecObject_var&) override;

protected:
  // The wires are built from the children, so a change among them makes the last result outdated.
  void OnChildrenChanged() override { SetToBeUpdated(); }
  void Compute() override;

private:
  // The creating methods go through here, so that what they make ends up among the children that
  // GetComponents finds.
  template <class T, class... Arguments> ZELISpecObject_var Draw(const Arguments&... arguments)
  {
    const ZELHandle<T> element = ZELMake<T>(GetFeatContainer(), arguments...);
    Append(element);
    return element;
  }

  // How the drawing moves with a length, for each millimetre that it grows.
  struct LengthMoves
  {
    using Corner = std::pair<ZEL2DPoint_var, std::array<gp_XY, 2>>;
    // The move of a point for one millimetre: that of its corner, or whole when it belongs to
    // none.
    gp_XY Find(const ZEL2DPoint_var&) const;

    std::string input;                                     // the length's name
    // The difference is the growth that the points already contain. With first 10 and followed 12,
    // a point that moves by (1, 0) stands 2 to the right of where it was drawn.
    double first = 0, followed = 0;                        // its value at the beginning, and now
    double away = 0;                                       // along the normal
    gp_XY whole = {};
    // Each corner has two moves: the first is the usual one, the second is taken while isCoarse is
    // set.
    std::vector<Corner> corners = {};
    // When false, WarnOfOutline warns as soon as the length has left its first value.
    bool isExact = true;
    bool isCoarse = false;                                 // now: a line would be lost else
  };

  void MoveTo(const ZELMathPlane&);
  void Settle();
  void FollowSupport();
  using CornerMove = std::pair<gp_Pnt2d, gp_XY>;           // from where, and by how much
  void AddMoves(const ZEL2DConstraint&, std::vector<CornerMove>&);
  void FollowEdges();
  void SettleEdges();
  void FollowLengths();
  void MoveBy(const LengthMoves&, double growth);
  std::vector<gp_Pnt2d> GetCorners();
  void NoticeNewOutline();
  void WarnOfOutline();
  std::optional<std::array<gp_Pnt2d, 2>> FindEdgeEnds(const ZEL2DConstraint&);
  std::vector<ZEL2DPoint_var> FindJoined(std::vector<ZEL2DPoint_var>, const std::array<ZEL2DCurve_var, 2>& apart);
  std::optional<gp_Pnt2d> FindCrossing(const gp_Pnt2d& place, const std::array<gp_Pnt2d, 2>& edge);
  ZEL2DCurve_var FindOpposite(const ZEL2DCurve_var& line);
  std::optional<ZELMathVector> FindDirection(const ZELISpecObject_var& line);

  // The drawn coordinates count along its two directions, from its origin.
  ZELMathPlane axis;
  ZELPlane_var plane;                                      // the same in the geometric factory, once it was asked for

  // Where sketch and support lay when they were brought together.
  ZELMathPlane settledAxis;
  // Empty without a support, or while that has no plane.
  std::optional<ZELMathPlane> settledSupport;

  // The name of the next input is counted from the size, so taking an entry out would let a name
  // be given twice.
  std::vector<LengthMoves> lengthMoves;
  std::vector<ZELUnicodeString> warnings;                  // until the outline is redrawn
  // While this is empty, NoticeNewOutline has nothing to compare with and leaves the lengths
  // alone.
  std::vector<gp_Pnt2d> settledCorners;                    // where the last update has left them
};
