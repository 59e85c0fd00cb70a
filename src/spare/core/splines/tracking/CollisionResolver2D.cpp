/*
 * Finds where a point ends up after a jump or a move on surfaces. Jumps compare the nearest points
 * of several surfaces. A world move goes in short steps, and each step chooses between the current
 * surface and its direct neighbours. A local move first stays on the current surface, and passes
 * the part beyond its end to the neighbours. The resolver keeps no state between calls.
 */
#include "spare/core/splines/tracking/CollisionResolver2D.h"

namespace Quovell {
namespace {

constexpr float threshold = CollisionResolver2D::CurrentSurfaceDistanceThreshold;

float SqrDistance(const SurfaceLocation& location, Vector3 point) {
    return SquaredLength(location.m_worldPosition - point);
}

void KeepNearer(std::optional<SurfaceLocation>& best, const ISurface& surface, Vector3 point) {
    SurfaceLocation found = surface.FindNearestSurfaceLocationFromWorld(point);
    if (!best || SqrDistance(found, point) < SqrDistance(*best, point)) best = std::move(found);
}

// Returns the location nearest to the end of the step, on the surface of `from` or on a neighbouring surface. If both
// surfaces are equally near, the neighbour is chosen.
SurfaceLocation StepFrom(const SurfaceLocation& from, Vector3 step, std::span<const ConnectedSurface> world) {
    const Vector3 target = from.m_worldPosition + step;
    SurfaceLocation best = from.m_surface->FindNearestSurfaceLocationFromWorld(target);
    for (const Ref<const ISurface>& neighbour : ConnectedSurface::NeighboursOf(from.m_surface, world)) {
        SurfaceLocation found = neighbour->FindNearestSurfaceLocationFromWorld(target);
        // At a shared edge both can give the same point, and `<=` then passes the move on to the
        // neighbour.
        if (SqrDistance(found, target) <= SqrDistance(best, target)) best = std::move(found);
    }
    return best;
}

// Continues a move on the surface `neighbour` after the move has reached `edge`, the end of another surface. Returns
// nothing if `neighbour` is too far away or leads backwards.
std::optional<SurfaceLocation> GoOnAlong(const ISurface& neighbour, Vector3 edge, Vector3 rest, Vector3 direction) {
    // The gap may be about as long as the rest of the move: a rest of 0.3 gives 0.09 + 0.001 =
    // 0.091. The threshold lets touching surfaces pass even when almost nothing is left.
    const float sqrReach = SquaredLength(rest) + threshold;
    if (neighbour.GetBoundingBox(/*inWorldSpace=*/true).SquaredDistance(edge) >= sqrReach) return {};
    const SurfaceLocation entry = neighbour.FindNearestSurfaceLocationFromWorld(edge);
    if (SqrDistance(entry, edge) >= sqrReach) return {};
    // `rest` is in local coordinates and is applied along the neighbour's own axes. If these point
    // the other way, the move would turn back, and the check below drops it.
    const SurfaceLocation end = neighbour.FindNearestSurfaceLocationFromLocal(entry.m_localPosition + rest);
    return Dot(Normalised(end.m_worldPosition - edge), direction) >= 0 ? std::optional(end) : std::nullopt;
}

SurfaceLocation WithEndEdge(SurfaceLocation location, bool atEndEdge) {
    location.m_positionBoundsInfo.AtEndEdge = atEndEdge;
    return location;
}

}

SurfacePhysics::Surfaces ConnectedSurface::NeighboursOf(Ref<const ISurface> surface,
                                                        std::span<const ConnectedSurface> world) {
    const auto found = std::ranges::find(world, surface, &ConnectedSurface::surface);
    if (found == world.end()) throw std::out_of_range("The surface is no part of this world.");
    // A view into `world`, valid only as long as its entries are.
    return found->neighbours;
}

SurfaceLocation CollisionResolver2D::GetNearestLocationFromWorld(const Collision2DInput& input,
                                                                 Vector3 position) const {
    std::optional<SurfaceLocation> best;
    for (const ConnectedSurface& entry : input.m_world) KeepNearer(best, *entry.surface, position);
    return best.value_or(input.m_currentLocation);
}

std::optional<SurfaceLocation> CollisionResolver2D::GetNearestLocationHitFromWorld(const RayHit2DInput& input) const {
    std::optional<SurfaceLocation> best;
    SurfaceHit hit;
    for (const Ref<const ISurface>& surface : input.m_surfaces)
        if (SurfacePhysics::Raycast(input.m_ray, input.m_distance, *surface, hit, /*ignoreInactive=*/true))
            KeepNearer(best, *surface, input.m_ray.PointAt(input.m_distance));
    return best;
}

SurfaceLocation CollisionResolver2D::MoveTowardsWorldLocation(const Collision2DInput& input, Vector3 offset) const {
    SurfaceLocation location = input.m_currentLocation;
    if (!location.m_surface) return GetNearestLocationFromWorld(input, location.m_worldPosition + offset);
    const float length = Length(offset);
    // StepFrom sees direct neighbours only, so short steps let a long move cross several surfaces.
    // A length of 0.5 takes 3 steps: 0.2, 0.2 and 0.1. A length of 0 takes none, so a zero vector
    // is never normalised here.
    for (int step = 0, steps = CeilToInt(length / MaxStepSize); step < steps; ++step)
        location =
            StepFrom(location, Normalised(offset) * std::min(length - step * MaxStepSize, MaxStepSize), input.m_world);
    return location;
}

SurfaceLocation CollisionResolver2D::MoveTowardsLocalLocation(const Collision2DInput& input, Vector3 offset) const {
    const SurfaceLocation& from = input.m_currentLocation;
    // A local offset has no axes without a surface, so the point only snaps to the nearest one.
    if (!from.m_surface) return GetNearestLocationFromWorld(input, from.m_worldPosition);
    // Height would count in the length below and make a complete move look too short.
    offset.y = 0;
    const Vector3 wanted = from.m_localPosition + offset;
    const SurfaceLocation reached = from.m_surface->FindNearestSurfaceLocationFromLocal(wanted);
    // An offset of 1 that ends after 0.6 gives 0.36 < 0.999, so the remaining 0.4 goes on to a
    // neighbour.
    if (SquaredLength(reached.m_localPosition - from.m_localPosition) >= SquaredLength(offset) - threshold)
        return WithEndEdge(reached, /*atEndEdge=*/false);

    // At a fork, the move continues on the surface that fits this direction best.
    const Vector3 direction = Normalised(from.m_worldRotation * offset);
    // Compares the direction of travel at the end of each branch with the wanted one; a backward
    // move looks along the back of the surface.
    const auto straightness = [&](const SurfaceLocation& end) {
        return Dot(end.m_worldRotation * (offset.z < 0 ? Direction::back : Direction::forward), direction);
    };
    std::optional<SurfaceLocation> best;
    for (const Ref<const ISurface>& neighbour : ConnectedSurface::NeighboursOf(from.m_surface, input.m_world)) {
        const auto end = GoOnAlong(*neighbour, reached.m_worldPosition, wanted - reached.m_localPosition, direction);
        if (end && (!best || straightness(*end) > straightness(*best))) best = end;
    }
    return WithEndEdge(best.value_or(reached), /*atEndEdge=*/!best);
}

}
