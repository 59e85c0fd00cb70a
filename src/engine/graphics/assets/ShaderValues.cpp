#include "engine/graphics/assets/ShaderValues.h"
#include "engine/base/Shared.h"
#include <algorithm>

namespace engine {
namespace {

struct GlobalValues {
    ShaderValues values;
};

}

ShaderValues& ShaderValues::Global() { return Shared<GlobalValues>().values; }

void ShaderValues::SetVector(PropertyId id, Vector4 value) { EntryFor(id).numbers = value; }

void ShaderValues::SetTexture(PropertyId id, Ref<Texture> texture) { EntryFor(id).texture = texture; }

void ShaderValues::SetTextureScale(PropertyId id, Vector2 scale) { SetVector(id, {scale, TextureOffset(id)}); }

void ShaderValues::SetTextureOffset(PropertyId id, Vector2 offset) { SetVector(id, {TextureScale(id), offset}); }

Colour ShaderValues::GetColour(PropertyId id) const { return ToColour(GetVector(id)); }

Vector4 ShaderValues::GetVector(PropertyId id) const {
    const Entry* entry = FindEntry(id);
    return entry ? entry->numbers : Vector4();
}

Ref<Texture> ShaderValues::GetTexture(PropertyId id) const {
    const Entry* entry = FindEntry(id);
    return entry ? entry->texture : nullptr;
}

Vector2 ShaderValues::TextureScale(PropertyId id) const {
    const Entry* entry = FindEntry(id);
    return entry ? entry->numbers : wholeTexture;
}

Vector2 ShaderValues::TextureOffset(PropertyId id) const {
    const Vector4 numbers = GetVector(id);
    return {numbers.z, numbers.w};
}

const ShaderValues::Entry* ShaderValues::FindEntry(PropertyId id) const {
    const auto found = std::ranges::find(m_entries, id, &Entry::id);
    return found == m_entries.end() ? nullptr : &*found;
}

ShaderValues::Entry& ShaderValues::EntryFor(PropertyId id) {
    const auto found = std::ranges::find(m_entries, id, &Entry::id);
    return found == m_entries.end() ? m_entries.emplace_back(id, wholeTexture) : *found;
}

}
