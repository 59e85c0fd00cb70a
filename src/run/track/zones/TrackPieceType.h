#pragma once
#include "core/Engine.h"

ENUMERATION(TrackPieceType, Standard, Left, Right, LaneGapLeft, LaneGapLeftStart, LaneGapLeftEnd, LaneGapRight,
            LaneGapRightStart, LaneGapRightEnd, SBend, TrackEnd, TrackStart, EmptyAir, GameStart, SetPieceLoop,
            SetPieceCorkscrew, SetPieceBend)
