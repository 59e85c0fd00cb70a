#include "engine/ui/Image.h"
#include "engine/base/Shared.h"
#include "engine/graphics/assets/SpriteAtlas.h"

namespace engine {

REGISTER_TYPE(Image);
DOWNLOADABLE(Image, SetOverrideSprite);

namespace {

struct Scratch {
    UiVertices whole;
};

// The four lines of the nine-slice grid along one axis: their positions in the drawn box (`at`) and in the texture
// (`uv`).
struct Cuts {
    std::array<float, 4> at, uv;
};

Cuts CutsAlong(int axis, const Rect& box, const Sprite& sprite, float borderScale) {
    const float before = sprite.Border()[axis], after = sprite.Border()[axis + 2];
    const float start = box.Min()[axis], end = box.Max()[axis];
    const float uvStart = sprite.Area().Min()[axis], uvEnd = sprite.Area().Max()[axis];
    const float uvPerUnit = (uvEnd - uvStart) / sprite.Size()[axis];
    return {{start, start + before * borderScale, end - after * borderScale, end},
            {uvStart, uvStart + before * uvPerUnit, uvEnd - after * uvPerUnit, uvEnd}};
}

void AddSliced(UiVertices& vertices, const Rect& box, const Sprite& sprite, float borderScale, Colour32 colour) {
    // If the box is too small for the sprite's borders, shrink all borders by the same factor, so that round corners
    // stay round.
    for (int axis = 0; axis < 2; ++axis) {
        const float borders = sprite.Border()[axis] + sprite.Border()[axis + 2];
        if (borders > 0) borderScale = std::min(borderScale, box.Size()[axis] / borders);
    }
    const Cuts x = CutsAlong(0, box, sprite, borderScale), y = CutsAlong(1, box, sprite, borderScale);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect part = Rect::FromMinMax({x.at[column], y.at[row]}, {x.at[column + 1], y.at[row + 1]});
            const Rect uv = Rect::FromMinMax({x.uv[column], y.uv[row]}, {x.uv[column + 1], y.uv[row + 1]});
            if (part.width > 0 && part.height > 0) AddQuad(vertices, part, uv, colour);
        }
}

// Adds the part of an image between two angles, at most half a turn apart. Angles are in turns from the top: clockwise
// if `side` is 1, anticlockwise if it is -1.
void AddWedge(UiVertices& to, const UiVertices& whole, Vector2 centre, float fromTurn, float toTurn, float side) {
    const auto onwards = [&](float turn) { return Vector2(side * std::cos(turn * 2 * pi), -std::sin(turn * 2 * pi)); };
    const HalfPlane edges[] = {{centre, onwards(fromTurn)}, {centre, -onwards(toTurn)}};
    AddClipped(to, whole, edges);
}

void AddFilled(UiVertices& to, const UiVertices& whole, const Rect& box, Image::FillFrom from, float share) {
    using enum Image::FillFrom;
    if (from == Clockwise || from == Anticlockwise) {
        const float side = from == Clockwise ? 1 : -1;
        AddWedge(to, whole, box.Centre(), 0, std::min(share, 0.5f), side);
        if (share > 0.5f) AddWedge(to, whole, box.Centre(), 0.5f, share, side);
        return;
    }
    constexpr Vector2 directions[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    const Vector2 direction = directions[int(from) % 4];
    const HalfPlane edge[] = {{box.Centre() + direction * box.Size() * (share - 0.5f), -direction}};
    AddClipped(to, whole, edge);
}

}

Ref<Sprite> Image::GetSprite() const {
    if (m_atlas.empty()) return m_sprite;
    const Ref<SpriteAtlas> atlas = SpriteAtlas::ForTag(m_atlas);
    return atlas ? atlas->Find(m_spriteName) : nullptr;
}

void Image::SetSprite(Ref<Sprite> sprite) {
    if (m_atlas.empty() && sprite == m_sprite) return;
    m_atlas.clear();
    m_sprite = sprite;
    MarkWithLayout();
}

void Image::SetSprite(std::string_view atlasTag, std::string_view name) {
    if (atlasTag == m_atlas && name == m_spriteName) return;
    m_atlas = atlasTag;
    m_spriteName = name;
    m_sprite = {};
    OnValuesWritten();
}

void Image::SetFill(float share) { Restyle(m_fill, share > 0 ? std::min(share, 1.0f) : 0); }

// If the sprite has borders, returns only their size, because the part between them can shrink to nothing. Otherwise
// returns the size of the whole sprite.
float Image::PreferredSize(Axis axis) {
    const Ref<Sprite> sprite = ShownSprite();
    if (!sprite) return 0;
    const float borders = sprite->Border()[int(axis)] + sprite->Border()[int(axis) + 2];
    return borders > 0 ? borders * m_borderScale : Along(sprite->Size(), axis);
}

Ref<Texture> Image::GetTexture() const {
    const Ref<Sprite> sprite = ShownSprite();
    return sprite ? sprite->GetTexture() : nullptr;
}

void Image::BuildVertices(UiVertices& vertices) {
    const Ref<Sprite> sprite = ShownSprite();
    if (!sprite || !(m_fill > 0)) return;
    const Rect box = Box(*sprite);
    if (m_fill >= 1) return AddSliced(vertices, box, *sprite, m_borderScale, ToColour32(GetColour()));

    UiVertices& whole = Shared<Scratch>().whole;
    whole.clear();
    AddSliced(whole, box, *sprite, m_borderScale, ToColour32(GetColour()));
    AddFilled(vertices, whole, box, m_fillFrom, m_fill);
}

void Image::OnEnable() {
    Graphic::OnEnable();
    AwaitAtlas();
}

void Image::OnValuesWritten() {
    if (m_sprite) m_atlas.clear();
    Graphic::OnValuesWritten();
    if (Active()) AwaitAtlas();
}

void Image::AwaitAtlas() {
    if (m_atlas.empty()) return;
    if (!std::exchange(m_awaitsAtlas, true)) SpriteAtlas::OnArrived().Add(Bind<&Image::OnAtlasArrived>(this));
    SpriteAtlas::ForTag(m_atlas); // requests the atlas now, not only when the image is first drawn
}

void Image::OnAtlasArrived(const std::string& tag) {
    if (tag == m_atlas) MarkWithLayout();
}

Rect Image::Box(const Sprite& sprite) const {
    const Rect& rect = GetRectangle().GetRect();
    if (!m_keepAspect) return rect;
    const Vector2 room = rect.Size() / sprite.Size();
    const Vector2 size = sprite.Size() * std::min(room.x, room.y);
    const Vector2 min = rect.Min() + (rect.Size() - size) * GetRectangle().Pivot();
    return Rect::FromMinMax(min, min + size);
}

}
