#pragma once
#include "engine/base/Loader.h"
#include "engine/graphics/assets/Shader.h"

namespace engine {

// A shader with values for its properties. Asset::Copy makes a copy, which its user destroys.
class Material : public Asset, public KeyReader {
public:
    static Material& Make(Shader shader);
    // One shared material for each shader, with its default values: for those who have none.
    static Material& Default(Shader shader = Shader::Lit);

    Shader GetShader() const { return m_shader; }
    void SetShader(Shader shader) { m_shader = shader; } // the values stay
    const ShaderTraits& Traits() const { return ShaderTraits::Of(m_shader); }
    int Queue() const;
    void SetQueue(int queue) { m_queue = queue; }
    bool TwoSided() const { return m_twoSided.value_or(Traits().twoSided); }

    // Writing a property that the shader lacks changes nothing. One that was never written reads as its default.
    bool Has(PropertyId id) const { return Traits().FindProperty(id); }
    void SetFloat(PropertyId id, float value) { SetVector(id, {value, 0, 0, 0}); }
    void SetColour(PropertyId id, Colour value) { SetVector(id, ToVector(value)); }
    void SetColour(Colour value) { SetColour(colourProperty, value); }
    void SetVector(PropertyId id, Vector4 value);
    void SetTexture(PropertyId id, Ref<Texture> texture);
    void SetTextureScale(PropertyId id, Vector2 scale);
    void SetTextureOffset(PropertyId id, Vector2 offset);

    float GetFloat(PropertyId id) const { return GetVector(id).x; }
    Colour GetColour(PropertyId id = colourProperty) const;
    Vector4 GetVector(PropertyId id) const;
    Ref<Texture> GetTexture(PropertyId id = mainTextureProperty) const { return m_values.GetTexture(id); }
    Vector2 TextureScale(PropertyId id) const { return m_values.TextureScale(id); }
    Vector2 TextureOffset(PropertyId id) const { return m_values.TextureOffset(id); }
    const ShaderValues& Values() const { return m_values; }

    // Properties stand beside the fields, after the shader.
    bool LoadKey(const Authored& item, Loader& loader) override;

private:
    void LoadTexture(PropertyId id, const Authored& item, Loader& loader);

    Shader m_shader = Shader::Lit;
    std::optional<int> m_queue;
    std::optional<bool> m_twoSided;
    ShaderValues m_values;

    DESCRIBE(Material, Asset, m_shader, m_queue, m_twoSided, m_values)
};

}
