#include "engine/graphics/renderers/DrawList.h"
#include "engine/graphics/Camera.h"
#include <algorithm>
#include <ranges>

namespace engine {
namespace {

// Materials up to this queue are opaque. They are drawn from near to far, because near objects hide what is behind
// them.
constexpr int lastSolidQueue = 2500;

auto OverridesButColour(const Draw& draw) {
    const auto entries = draw.overrides ? draw.overrides->Entries() : std::span<const ShaderValues::Entry>();
    return entries | std::views::filter([](const ShaderValues::Entry& entry) { return entry.id != colourProperty; });
}

bool ShareTheirState(const Draw& a, const Draw& b) {
    return a.material == b.material && a.texture == b.texture && a.kind == b.kind && a.clip == b.clip &&
           a.twoSided == b.twoSided && a.overScreen == b.overScreen && a.IsMirrored() == b.IsMirrored() &&
           std::ranges::equal(OverridesButColour(a), OverridesButColour(b));
}

bool FitOneCall(const Draw& a, const Draw& b) {
    return a.mesh == b.mesh && a.range == b.range && ShareTheirState(a, b);
}

bool FitOneMesh(const Draw& a, const Draw& b) {
    return a.joinable && b.joinable && a.matrix == b.matrix && ShareTheirState(a, b) && a.GetColour() == b.GetColour();
}

void Append(MeshData& to, const MeshData& from) {
    for (const std::uint32_t index : from.indices) to.indices.push_back(std::uint32_t(to.vertices.size()) + index);
    to.vertices.insert(to.vertices.end(), from.vertices.begin(), from.vertices.end());
}

void SplitIntoBatches(std::span<const Draw* const> draws, std::vector<DrawList::Batch>& batches) {
    batches.clear();
    for (std::size_t first = 0, end = 1; first < draws.size(); first = end++) {
        while (end < draws.size() && FitOneCall(*draws[first], *draws[end])) ++end;
        batches.push_back(draws.subspan(first, end - first));
    }
}

}

const ShaderValues::Entry* Draw::FindValue(PropertyId id) const {
    if (const ShaderValues::Entry* entry = overrides ? overrides->FindEntry(id) : nullptr) return entry;
    if (const ShaderValues::Entry* entry = material->Values().FindEntry(id)) return entry;
    return ShaderValues::Global().FindEntry(id);
}

Colour Draw::GetColour() const {
    const ShaderValues::Entry* colour = FindValue(colourProperty);
    return colour ? tint * ToColour(colour->numbers) : tint;
}

void DrawList::Begin(const View& view, const Camera* camera) {
    m_view = view;
    m_camera = camera;
    m_frustum = view.FrustumPlanes();
    m_draws.clear();
    m_ranks.clear();
    m_lowest.reset();
}

bool DrawList::Sees(const Bounds& worldBounds) const { return worldBounds.InsideOrTouching(m_frustum); }

void DrawList::Add(const Draw& draw) {
    if (!draw.mesh || !draw.material || draw.range.count == 0) return;
    if (std::size_t(draw.range.first) + draw.range.count > draw.mesh->Whole().count) return;

    Vector3 centre;
    if (draw.kind != Draw::Kind::Canvas && !draw.overScreen) {
        const Bounds bounds = draw.mesh->GetBounds().Transformed(draw.matrix);
        // Skip what is not visible. Also skip infinite and NaN positions, which can't be sorted.
        if (!Sees(bounds) || !std::isfinite(SquaredLength(bounds.centre - m_view.position))) return;
        centre = bounds.centre;
    }
    m_ranks.push_back(RankOf(draw, centre));
    if (draw.fillsScreen) m_lowest = std::max(m_lowest, std::optional(m_ranks.back()));
    m_draws.push_back(draw);
}

void DrawList::AddScreenQuad(const Material& material, Colour colour) {
    Add({.mesh = &Mesh::Quad(),
         .range = Mesh::Quad().Whole(),
         .material = &material,
         .matrix = MakeMatrix({0.5f, 0.5f, 0}, noRotation, Vector3(1)),
         .tint = colour,
         .twoSided = true,
         .overScreen = true});
}

DrawList::Rank DrawList::RankOf(const Draw& draw, Vector3 centre) const {
    const auto index = std::uint32_t(m_draws.size());
    Rank rank{.queue = DrawQueue::transparent, .sorting = draw.sorting, .group = index, .index = index};
    if (draw.kind == Draw::Kind::Canvas) return rank;

    rank.innerQueue = draw.material->Queue();
    if (draw.kind != Draw::Kind::OnCanvas) rank.queue = rank.innerQueue;
    const Vector3 way = centre - m_view.position;
    const float distance = m_camera && m_camera->Orthographic() ? Dot(way, m_view.forward) : Length(way);
    rank.groupDistance = rank.distance = rank.innerQueue <= lastSolidQueue ? distance : -distance;
    return rank;
}

// Puts equal draws next to each other, so that they share a draw call. Transparent draws stay in their order, unless
// their Kind is Grouped.
void DrawList::GroupEquals() {
    const auto mayMove = [&](const Rank& rank) {
        const Draw::Kind kind = m_draws[rank.index].kind;
        return kind == Draw::Kind::Grouped || (kind == Draw::Kind::Scene && rank.queue <= lastSolidQueue);
    };
    const auto likeness = [&](const Rank& rank) {
        const Draw& draw = m_draws[rank.index];
        return std::tuple(draw.mesh->InstanceId(), draw.material->InstanceId(), draw.range.first, rank.sorting);
    };
    const std::span movable(m_ranks.begin(), std::ranges::partition(m_ranks, mayMove).begin());
    std::ranges::sort(movable, {}, [&](const Rank& rank) { return std::pair(likeness(rank), rank.distance); });
    for (std::size_t i = 1; i < movable.size(); ++i) {
        if (likeness(movable[i]) != likeness(movable[i - 1])) continue;
        movable[i].groupDistance = movable[i - 1].groupDistance;
        movable[i].group = movable[i - 1].group;
    }
}

// Merges consecutive Draws if they are joinable and differ only in their meshes. The triangles are still drawn in the
// same order.
void DrawList::JoinNeighbours() {
    if (m_joinedMesh) m_joinedMesh->Edit().Clear();
    m_joinedDraws.clear();
    // Reserve memory for all joined draws, because m_ordered will point to them and they must not move. Half the
    // capacity is enough: each one replaces at least two draws.
    m_joinedDraws.reserve(m_ordered.capacity() / 2);
    std::size_t kept = 0;
    for (std::size_t first = 0, end = 1; first < m_ordered.size(); first = end++) {
        const Draw* draw = m_ordered[first];
        while (end < m_ordered.size() && FitOneMesh(*draw, *m_ordered[end])) ++end;
        if (end - first > 1) {
            if (!m_joinedMesh) m_joinedMesh = Asset::Make<Mesh>("Joined");
            MeshData& data = m_joinedMesh->Edit();
            const auto start = std::uint32_t(data.indices.size());
            for (std::size_t i = first; i < end; ++i) Append(data, m_ordered[i]->mesh->Data());

            Draw& joined = m_joinedDraws.emplace_back(*draw);
            joined.mesh = m_joinedMesh.Get();
            joined.range = {start, std::uint32_t(data.indices.size()) - start};
            draw = &joined;
        }
        m_ordered[kept++] = draw;
    }
    m_ordered.resize(kept);
}

std::span<const DrawList::Batch> DrawList::SortedBatches() {
    if (m_lowest) std::erase_if(m_ranks, [this](const Rank& rank) { return rank < *m_lowest; });
    GroupEquals();
    std::ranges::sort(m_ranks);
    m_ordered.clear();
    for (const Rank& rank : m_ranks) m_ordered.push_back(&m_draws[rank.index]);
    JoinNeighbours();
    SplitIntoBatches(m_ordered, m_batches);
    return m_batches;
}

std::span<const DrawList::Batch> DrawList::BatchesAsAdded() {
    m_ordered.clear();
    for (const Draw& draw : m_draws) m_ordered.push_back(&draw);
    SplitIntoBatches(m_ordered, m_batches);
    return m_batches;
}

}
