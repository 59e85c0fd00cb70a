#pragma once
#include "engine/base/Memory.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/text/Strings.h"

namespace engine {

// The hashed name of a shader property. Example: constexpr PropertyId blend("_Blend");
struct PropertyId {
    constexpr PropertyId() = default;
    constexpr explicit PropertyId(std::string_view name) : number(StableHash(name)) {}
    bool operator==(const PropertyId&) const = default;

    std::uint32_t number = 0;
};

inline constexpr PropertyId mainTextureProperty("_MainTex"), colourProperty("_Color");
inline constexpr Vector4 wholeTexture{1, 1, 0, 0}; // scale and offset

constexpr Vector4 ToVector(Colour colour) { return {colour.r, colour.g, colour.b, colour.a}; }
constexpr Colour ToColour(Vector4 numbers) { return {numbers.x, numbers.y, numbers.z, numbers.w}; }

// Values of shader properties, such as those of a material. For a property without a value, the getters return 0, no
// texture, or a texture scale of 1.
class ShaderValues {
public:
    struct Entry {
        bool operator==(const Entry&) const = default;

        PropertyId id;
        Vector4 numbers; // value of the property; for a texture property: the texture's scale (x, y) and offset (z, w)
        Ref<Texture> texture;
    };

    // Used for properties that neither an override nor the material sets.
    static ShaderValues& Global();

    void SetFloat(PropertyId id, float value) { SetVector(id, {value, 0, 0, 0}); }
    void SetColour(PropertyId id, Colour value) { SetVector(id, ToVector(value)); }
    void SetVector(PropertyId id, Vector4 value);
    void SetTexture(PropertyId id, Ref<Texture> texture);
    void SetTextureScale(PropertyId id, Vector2 scale);
    void SetTextureOffset(PropertyId id, Vector2 offset);
    void ClearValues() { m_entries.clear(); }

    float GetFloat(PropertyId id) const { return GetVector(id).x; }
    Colour GetColour(PropertyId id) const;
    Vector4 GetVector(PropertyId id) const;
    Ref<Texture> GetTexture(PropertyId id) const;
    Vector2 TextureScale(PropertyId id) const;
    Vector2 TextureOffset(PropertyId id) const;

    const Entry* FindEntry(PropertyId id) const;
    std::span<const Entry> Entries() const { return m_entries; }

private:
    Entry& EntryFor(PropertyId id);

    PooledList<Entry> m_entries;
};

}
