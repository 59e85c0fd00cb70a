#pragma once
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Draws a sprite, stretched to the size of its rectangle. The sprite's borders are not stretched (nine-slice scaling).
// Without a sprite the image is invisible, but can still be touched.
class Image : public Graphic {
public:
    // The side where a partly filled image begins. Clockwise and Anticlockwise go round the centre, starting at the
    // top.
    ENUMERATION(FillFrom, Left, Right, Bottom, Top, Clockwise, Anticlockwise)

    Image() : Graphic(true) {}

    Ref<Sprite> GetSprite() const;
    void SetSprite(Ref<Sprite> sprite);
    // The sprite appears as soon as its atlas is loaded.
    void SetSprite(std::string_view atlasTag, std::string_view name);
    Ref<Sprite> OverrideSprite() const { return m_overrideSprite; } // if not null, it is shown instead of GetSprite()
    void SetOverrideSprite(Ref<Sprite> sprite) { Resize(m_overrideSprite, sprite); }
    Ref<Sprite> ShownSprite() const { return m_overrideSprite ? m_overrideSprite : GetSprite(); }

    float Fill() const { return m_fill; }
    void SetFill(float share); // how much of the image is visible, from 0 to 1; NaN counts as 0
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
    std::string m_atlas, m_spriteName; // the sprite's atlas and name, used if m_sprite is not set
    float m_fill = 1;
    FillFrom m_fillFrom = FillFrom::Left;
    bool m_keepAspect = false;
    float m_borderScale = 1;

    bool m_awaitsAtlas = false;

    DESCRIBE(Image, Graphic, m_sprite, m_overrideSprite, m_atlas, m_spriteName, m_fill, m_fillFrom, m_keepAspect,
             m_borderScale, SetOverrideSprite)
};

}
