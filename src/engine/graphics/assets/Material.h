#pragma once
#include "engine/base/Loader.h"
#include "engine/graphics/assets/Shader.h"

namespace engine {

// A shader with values for its properties. Code that copies a material with Asset::Copy must destroy the copy.
class Material : public Asset, public KeyReader {
public:
    static Material& Make(Shader shader);
    // Returns the shared material that has the shader's default values. Renderers without a material use it.
    static Material& Default(Shader shader = Shader::Lit);

    Shader GetShader() const { return m_shader; }
    void SetShader(Shader shader) { m_shader = shader; } // keeps the property values
    const ShaderTraits& Traits() const { return ShaderTraits::Of(m_shader); }
    int Queue() const;
    void SetQueue(int queue) { m_queue = queue; }
    bool TwoSided() const { return m_twoSided.value_or(Traits().twoSided); }

    // If the shader doesn't have the property, the setters do nothing.
    bool Has(PropertyId id) const { return Traits().FindProperty(id); }
    void SetFloat(PropertyId id, float value) { SetVector(id, {value, 0, 0, 0}); }
    void SetColour(PropertyId id, Colour value) { SetVector(id, ToVector(value)); }
    void SetColour(Colour value) { SetColour(colourProperty, value); }
    void SetVector(PropertyId id, Vector4 value);
    void SetTexture(PropertyId id, Ref<Texture> texture);
    void SetTextureScale(PropertyId id, Vector2 scale);
    void SetTextureOffset(PropertyId id, Vector2 offset);

    // Returns the property's value, or its default if it was never set.
    float GetFloat(PropertyId id) const { return GetVector(id).x; }
    Colour GetColour(PropertyId id = colourProperty) const;
    Vector4 GetVector(PropertyId id) const;
    Ref<Texture> GetTexture(PropertyId id = mainTextureProperty) const { return m_values.GetTexture(id); }
    Vector2 TextureScale(PropertyId id) const { return m_values.TextureScale(id); }
    Vector2 TextureOffset(PropertyId id) const { return m_values.TextureOffset(id); }
    const ShaderValues& Values() const { return m_values; }

    // Reads a shader property such as "_Color". In the content files, these keys must come after the key "shader".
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
