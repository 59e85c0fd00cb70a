#pragma once
#include "core/Engine.h"

// The kinds of things on the track, one bit each. A value with several bits means any of these kinds.
FLAG_ENUMERATION(TrackEntityKind, Invalid = 0, InPlacePatrolEnemy = 0x1, MultiLanePatrolEnemy = 0x2, GapEnemy = 0x4,
                 Mine = 0x8, ShortWall = 0x10, MedWall = 0x20, TallWall = 0x40, SolidWall = 0x80, Ring = 0x100,
                 SpikePit = 0x200, GapStart = 0x400, RandomPowerup = 0x800, Gap = 0x1000, Spring = 0x2000,
                 VriskPad = 0x4000, MagnetPowerup = 0x8000, DailyCollectible = 0x10000, ShieldPowerup = 0x20000,
                 DistanceTV = 0x40000, Prismor = 0x80000, GCCollectable = 0x100000,
                 RingOrForcedEventCollectable = 0x200000, X2Powerup = 0x400000, Kreblo = 0x800000, Spikes = 0x1000000,
                 RandomGroundEnemy = 0x2000000, Snapfin = 0x4000000, RingOrEventCollectible = 0x8000000)
