/*
 * Gives short names to the keys under which a wall's attributes are read and written through
 * ZELJovAttributes. Nothing is stored here; the names are compile-time constants and the values
 * stay on the feature. Edge and EdgeList are two places for the edges, and GapValue tells which
 * one is written. The signs in SwapLimitsList go with the edges by position, so the two must
 * change together, which NewWallOnEdgeEdgeList sees to.
 */
#pragma once
#include "ZELKeySetZELJovCatalogueStartUps.h"
#include "foundation/src/ZELJovAttributes.h"

// The attributes of a wall on several edges.
struct NewWallOnEdgeKeys
{
  using Set = ZELKeySetZELJovCatalogueStartUps;
  using Key = ZELJovAttributes::Key;

  // Written for a feature on a single edge. If it is set, the edge list class reads it in
  // preference to EdgeList.
  static constexpr Key Edge = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_Edge;
  static constexpr Key EdgeList = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_EdgeList;
  // The sign for edges without one of their own; 0 is read as -1.
  static constexpr Key SwapLimits = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_SwapLimits;
  // One sign per edge, in the order of the edges; where the list is shorter, SwapLimits fills in.
  static constexpr Key SwapLimitsList = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_SwapLimitsList;
  static constexpr Key OverrideSwapLimit = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_OverrideSwapLimit;

  static constexpr Key Type = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_Type;
  static constexpr Key WallProfile = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_WallProfile;
  static constexpr Key OrientationType = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_OrientationType;
  // For an automatic wall, its mere presence changes how the thickness enters
  // ComputeExtrapolationData.
  static constexpr Key PlaneSupport = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_PlaneSupport;
  static constexpr Key Angle = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_Angle;
  static constexpr Key Position = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_Position;
  static constexpr Key MaterialDir = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_MaterialDir;

  static constexpr Key Length = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_Length;
  static constexpr Key LengthCotation = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_LengthCotation;
  static constexpr Key HeightLimitType = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_HeightLimitType;
  static constexpr Key UpToVertexMode = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_UpToVertexMode;
  static constexpr Key HeightLimit = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_HeightLimit;
  static constexpr Key HeightLimitPosition = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_HeightLimitPosition;
  static constexpr Key HeightLimitOffset = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_HeightLimitOffset;

  static constexpr Key WidthOffset1 = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_WidthOffset1;
  static constexpr Key WidthOffset2 = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_WidthOffset2;
  static constexpr Key WidthLimit1 = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_WidthLimit1;
  static constexpr Key WidthLimit2 = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_WidthLimit2;
  static constexpr Key WidthLimit1Position = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_WidthLimit1Position;
  static constexpr Key WidthLimit2Position = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_WidthLimit2Position;
  // Its presence, not its value, marks a feature with several edges. Without it Store keeps one
  // edge, under Edge.
  static constexpr Key GapValue = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_GapValue;

  static constexpr Key WithBend = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_WithBend;
  static constexpr Key BendRadius = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_BendRadiusValue;
  static constexpr Key BendExtremities = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_BendExtremities;
  // Updated from the part's default radius, like a radius.
  static constexpr Key Clearance = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_Clearance;
  static constexpr Key ClearanceType = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_ClearanceType;
  static constexpr Key SupportExtrapolType = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_SupportExtrapolType;
  // The flat-length code also names this attribute and the two below by text in GetNames, so both
  // places must agree.
  static constexpr Key Allowance = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_Allowance;
  static constexpr Key Deduction = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_Deduction;
  static constexpr Key FlatLengthComputeMode = Set::GetKeyZELJov_NewWallOnEdgeNewWallOnEdge_FlatLengthComputeMode;
};
