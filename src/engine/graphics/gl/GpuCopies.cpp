#include "engine/graphics/gl/GpuCopies.h"
#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/profiling/EngineCounters.h"
#include <GLES3/gl3.h>
#include <algorithm>
#include <bit>

namespace engine {
namespace {

// The inputs of the vertex shader, in the order of their locations.
constexpr struct {
    int size;
    GLenum type;
    std::size_t offset;
} vertexAttributes[] = {
    {3, GL_FLOAT, offsetof(Vertex, position)},
    {3, GL_FLOAT, offsetof(Vertex, normal)},
    {2, GL_FLOAT, offsetof(Vertex, uv)},
    {4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour)},
};

int LevelsOf(const Texture& texture) {
    const unsigned longest = std::max(texture.Width(), texture.Height());
    return std::min(1 + texture.GetSampling().smallerCopies, int(std::bit_width(longest)));
}

GLenum FormatOf(const Texture& texture) { return texture.IsCoverage() ? GL_RED : GL_RGBA; }

void SetSampling(const Texture& texture) {
    const auto set = [](GLenum name, int value) { glTexParameteri(GL_TEXTURE_2D, name, value); };
    const Texture::Sampling sampling = texture.GetSampling();
    // Blend between the mipmaps of repeating textures. Otherwise the ground shows a line where the mipmap changes.
    const int withCopies = sampling.repeats ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR_MIPMAP_NEAREST;
    set(GL_TEXTURE_MIN_FILTER, sampling.smallerCopies > 0 ? withCopies : GL_LINEAR);
    set(GL_TEXTURE_MAX_LEVEL, sampling.smallerCopies);
    for (const GLenum axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        set(axis, sampling.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    if (!texture.IsCoverage()) return;
    for (const GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
        set(channel, GL_ONE);
    set(GL_TEXTURE_SWIZZLE_A, GL_RED);
}

void UploadRows(Texture& texture, Texture::Rows rows) {
    if (rows.end <= rows.first) return;
    const PerformanceCounter::Timing timing(EngineCounters::IfRecorded(EngineCounters::Id::TextureUploads));
    const std::span bytes = texture.Bytes();
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows.first, texture.Width(), rows.end - rows.first, FormatOf(texture),
                    GL_UNSIGNED_BYTE, &bytes[bytes.size() / texture.Height() * rows.first]);
    if (texture.GetSampling().smallerCopies > 0) glGenerateMipmap(GL_TEXTURE_2D);
}

}

void GpuCopies::Select(const Mesh& mesh) {
    MeshCopy& copy = m_meshes[mesh.InstanceId()];
    const bool isNew = !copy.vertices;
    if (isNew) {
        copy.mesh = mesh;
        glGenBuffers(1, &copy.vertices);
        glGenBuffers(1, &copy.indices);
    }
    glBindBuffer(GL_ARRAY_BUFFER, copy.vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.indices);
    for (unsigned index = 0; const auto& [size, type, offset] : vertexAttributes)
        glVertexAttribPointer(index++, size, type, type != GL_FLOAT, sizeof(Vertex), reinterpret_cast<void*>(offset));
    if (!isNew && copy.revision == mesh.Revision()) return;

    const PerformanceCounter::Timing timing(EngineCounters::IfRecorded(EngineCounters::Id::MeshUploads));
    copy.revision = mesh.Revision();
    const GLenum usage = isNew ? GL_STATIC_DRAW : GL_DYNAMIC_DRAW;
    const MeshData& data = mesh.Data();
    glBufferData(GL_ARRAY_BUFFER, std::span(data.vertices).size_bytes(), data.vertices.data(), usage);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, std::span(data.indices).size_bytes(), data.indices.data(), usage);
}

GpuCopies::TextureCopy GpuCopies::Create(Texture& texture) {
    const PerformanceCounter::Timing timing(EngineCounters::IfRecorded(EngineCounters::Id::TextureUploads));
    TextureCopy copy{texture};
    const std::span bytes = texture.Bytes();
    texture.TakeChangedRows();
    glGenTextures(1, &copy.name);
    glBindTexture(GL_TEXTURE_2D, copy.name);
    SetSampling(texture);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // Reserve memory for all mipmaps at once. Otherwise a driver would have to move the largest image when the smaller
    // ones are added.
    glTexStorage2D(GL_TEXTURE_2D, LevelsOf(texture), texture.IsCoverage() ? GL_R8 : GL_RGBA8, texture.Width(),
                   texture.Height());
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture.Width(), texture.Height(), FormatOf(texture), GL_UNSIGNED_BYTE,
                    bytes.data());
    if (texture.GetSampling().smallerCopies > 0) glGenerateMipmap(GL_TEXTURE_2D);
    texture.FreeBytes();
    return copy;
}

void GpuCopies::Select(Texture& texture, int unit) {
    glActiveTexture(GL_TEXTURE0 + unit);
    TextureCopy& copy = m_textures[texture.InstanceId()];
    if (!copy.name) copy = Create(texture);
    copy.lastUse = m_drawnTime;
    glBindTexture(GL_TEXTURE_2D, copy.name);
    UploadRows(texture, texture.TakeChangedRows());
}

void GpuCopies::CopyNext() {
    constexpr int framesBetweenLooks = 5, shareOfMemory = 16, mostInOneFrame = 4 << 20;
    m_lastAhead = m_drawnTime;
    if (m_ahead.empty() && Clock::Frame() >= m_nextLook && m_assetsAtLastLook != Asset::CountOfMade()) {
        m_nextLook = Clock::Frame() + framesBetweenLooks;
        m_assetsAtLastLook = Asset::CountOfMade();
        m_bytes = 0;
        for (const auto& [id, copy] : m_textures)
            if (copy.texture) m_bytes += copy.texture->ByteCount();
        for (const Ref<Asset>& asset : Asset::All()) {
            const Ref<Texture> texture = asset.As<Texture>();
            if (!texture || !texture->IsPacked() || m_textures.contains(texture->InstanceId())) continue;
            // Leave out textures without mipmaps: the large views of other zones.
            const auto [repeats, smallerCopies] = texture->GetSampling();
            if (!repeats && smallerCopies > 0) m_ahead.push_back(texture);
        }
    }
    const std::int64_t mostBytes = (std::int64_t(Device::memory()) << 20) / shareOfMemory;
    while (!m_ahead.empty()) {
        const Ref<Texture> texture = m_ahead.front();
        const bool isDue =
            texture && !m_textures.contains(texture->InstanceId()) && m_bytes + texture->ByteCount() < mostBytes;
        if (isDue && texture->ByteCount() > mostInOneFrame && m_unpacked != texture) {
            m_unpacked = texture;
            texture->Bytes();
            return;
        }
        m_ahead.pop_front();
        if (!isDue) continue;
        m_bytes += texture->ByteCount();
        return Select(*texture, 0);
    }
}

// Returns false while CopyNext() is in use, because it would copy the texture again. Also returns false for the pages
// of atlases: each spring needs some of them, and they take long to copy.
bool GpuCopies::IsIdle(const TextureCopy& copy) const {
    constexpr int littleMemory = 2048;   // in MB
    constexpr int largestKept = 1 << 20; // in bytes; the picture of the rings has this size, and is soon needed again
    constexpr double seconds = 30;
    return Device::memory() <= littleMemory && copy.texture->IsPacked() && copy.texture->ByteCount() > largestKept &&
           !copy.texture->Name().starts_with("page ") && m_drawnTime > std::max(copy.lastUse, m_lastAhead) + seconds;
}

void GpuCopies::FreeUnused() {
    constexpr float longestFrame = 1;
    m_drawnTime += std::min(Clock::UnscaledFrameTime(), longestFrame);
    std::erase_if(m_meshes, [](const auto& entry) {
        const MeshCopy& copy = entry.second;
        if (copy.mesh) return false;
        glDeleteBuffers(1, &copy.vertices);
        glDeleteBuffers(1, &copy.indices);
        return true;
    });
    std::erase_if(m_textures, [this](const auto& entry) {
        const TextureCopy& copy = entry.second;
        if (copy.texture && !IsIdle(copy)) return false;
        glDeleteTextures(1, &copy.name);
        return true;
    });
    if (PerformanceCounter* const bytes = EngineCounters::IfRecorded(EngineCounters::Id::UsedTextures))
        for (const auto& [id, copy] : m_textures) bytes->Add(copy.texture->ByteCount());
}

}
