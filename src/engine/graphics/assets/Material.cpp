#include "engine/graphics/assets/Material.h"
#include "engine/base/Shared.h"
#include <fmt/format.h>
#include <map>

namespace engine {
namespace {

struct DefaultMaterials {
    std::map<Shader, Ref<Material>> byShader;
};

struct PlacedTexture {
    Ref<Texture> texture;
    Vector2 scale{1, 1}, offset;
    DESCRIBE(PlacedTexture, void, texture, scale, offset)
};

template <class T> T Loaded(const Authored& data, Loader& loader) {
    T value{};
    loader.Load(value, data);
    return value;
}

}

REGISTER_TYPE(Material);
DOWNLOADABLE(Material);

Material& Material::Make(Shader shader) {
    Material& material = Asset::Make<Material>(std::string(NameOf(shader)));
    material.m_shader = shader;
    return material;
}

Material& Material::Default(Shader shader) {
    Ref<Material>& material = Shared<DefaultMaterials>().byShader[shader];
    if (!material) material = Make(shader);
    return *material;
}

int Material::Queue() const {
    return m_queue.value_or(Traits().blend == ShaderTraits::Blend::Solid ? DrawQueue::solid : DrawQueue::transparent);
}

void Material::SetVector(PropertyId id, Vector4 value) {
    if (Has(id)) m_values.SetVector(id, value);
}

void Material::SetTexture(PropertyId id, Ref<Texture> texture) {
    if (Has(id)) m_values.SetTexture(id, texture);
}

void Material::SetTextureScale(PropertyId id, Vector2 scale) {
    if (Has(id)) m_values.SetTextureScale(id, scale);
}

void Material::SetTextureOffset(PropertyId id, Vector2 offset) {
    if (Has(id)) m_values.SetTextureOffset(id, offset);
}

Colour Material::GetColour(PropertyId id) const { return ToColour(GetVector(id)); }

Vector4 Material::GetVector(PropertyId id) const {
    if (const ShaderValues::Entry* entry = m_values.FindEntry(id)) return entry->numbers;
    const ShaderTraits::Property* property = Traits().FindProperty(id);
    return property ? property->byDefault : Vector4();
}

bool Material::LoadKey(const Authored& item, Loader& loader) {
    if (!item.name.starts_with('_')) return false;
    const ShaderTraits::Property* property = Traits().FindProperty(PropertyId(item.name));
    if (!property) {
        std::vector<std::string_view> known;
        for (const ShaderTraits::Property& each : Traits().properties) known.push_back(each.name);
        loader.Unknown(item, fmt::format("property of the shader {} called", NameOf(m_shader)), item.name, known);
        return true;
    }
    using Kind = ShaderTraits::Property::Kind;
    switch (property->kind) {
    case Kind::Float: SetFloat(property->id, Loaded<float>(item, loader)); break;
    case Kind::Colour: SetColour(property->id, Loaded<Colour>(item, loader)); break;
    case Kind::Texture: LoadTexture(property->id, item, loader); break;
    }
    return true;
}

void Material::LoadTexture(PropertyId id, const Authored& item, Loader& loader) {
    const PlacedTexture placed =
        item.IsMap() ? Loaded<PlacedTexture>(item, loader) : PlacedTexture{Loaded<Ref<Texture>>(item, loader)};
    SetTexture(id, placed.texture);
    SetVector(id, {placed.scale, placed.offset});
}

}
