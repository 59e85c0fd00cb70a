#pragma once
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Shows a sprite, stretched over its rectangle; the sprite's border keeps its width. Without a sprite it draws nothing
// and still takes touches.
class Image : public Graphic {
public:
    // Where a partly filled image begins. The last two go round the centre, from the top.
    ENUMERATION(FillFrom, Left, Right, Bottom, Top, Clockwise, Anticlockwise)

    Image() : Graphic(true) {}

    Ref<Sprite> GetSprite() const;
    void SetSprite(Ref<Sprite> sprite);
    // By the tag of its atlas and its name: it appears once that atlas is there.
    void SetSprite(std::string_view atlasTag, std::string_view name);
    Ref<Sprite> OverrideSprite() const { return m_overrideSprite; } // wins while it is set
    void SetOverrideSprite(Ref<Sprite> sprite) { Resize(m_overrideSprite, sprite); }
    Ref<Sprite> ShownSprite() const { return m_overrideSprite ? m_overrideSprite : GetSprite(); }

    float Fill() const { return m_fill; }
    void SetFill(float share); // 0 to 1; what is not a number counts as 0
    FillFrom GetFillFrom() const { return m_fillFrom; }
    void SetFillFrom(FillFrom from) { Restyle(m_fillFrom, from); }

    float PreferredSize(Axis axis) override;
    Ref<Texture> GetTexture() const override;

protected:
    void BuildVertices(UiVertices& vertices) override;
    void OnEnable() override;
    void OnValuesWritten() override;

private:
    void AwaitAtlas();
    void OnAtlasArrived(const std::string& tag);
    Rect Box(const Sprite& sprite) const;

    Ref<Sprite> m_sprite, m_overrideSprite;
    std::string m_atlas, m_spriteName; // in place of a sprite
    float m_fill = 1;
    FillFrom m_fillFrom = FillFrom::Left;
    bool m_keepAspect = false;
    float m_borderScale = 1;

    bool m_awaitsAtlas = false;

    DESCRIBE(Image, Graphic, m_sprite, m_overrideSprite, m_atlas, m_spriteName, m_fill, m_fillFrom, m_keepAspect,
             m_borderScale, SetOverrideSprite)
};

}
