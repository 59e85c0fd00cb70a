#pragma once
#include "core/Engine.h"
#include "engine/scene/WorldSettings.h"

// Adds and removes layers of a LayerMask. Layer numbers are taken modulo 32.
namespace Quovell::LayerMaskExtensions {

inline void AddLayer(LayerMask& mask, int layer) { mask.Set(layer & 31, true); }
inline void RemoveLayer(LayerMask& mask, int layer) { mask.Set(layer & 31, false); }
inline bool IncludesLayer(LayerMask mask, int layer) { return mask.Has(layer & 31); }
inline bool IncludesLayer(LayerMask mask, const Object& object) { return mask.Has(object.Layer()); }

}
