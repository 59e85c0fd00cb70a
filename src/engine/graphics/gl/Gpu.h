#pragma once
#include "engine/graphics/DrawList.h"
#include "engine/graphics/gl/GpuCopies.h"
#include "engine/graphics/gl/RenderTarget.h"
#include "engine/graphics/gl/ShaderProgram.h"
#include <map>

namespace engine {

// Turns batches into calls of OpenGL ES. The painter owns it. Nothing in this folder frees the names that it still
// holds at the end, for the context goes with the world and takes them along.
class Gpu {
public:
    enum class Surface { Window, Scene, Mirrored, Sunken };
    using WaterPictures = ShaderProgram::WaterPictures;
    struct Pass {
        View view;
        Surface surface = Surface::Window;
        bool foggy = false;
        WaterPictures water = WaterPictures::None; // those that were drawn for this view
    };

    Gpu();

    bool IsSoftware() const { return m_isSoftware; }
    int DrawCalls() const { return m_drawCalls; }
    const ShaderProgram& Program(ShaderProgram::Variant variant); // compiled when it is first asked for

    void BeginFrame(Vector2 sceneSize, bool smoothEdges);
    void Clear(Surface surface, std::optional<Colour> colour); // the depth in any case
    void Render(const Pass& pass, std::span<const DrawList::Batch> batches);
    void ShowScene(); // carries it over to the window
    void EndFrame();

private:
    struct Instance {
        std::array<Vector4, 3> rows; // of its matrix
        Colour colour;
    };

    bool SceneIsApart() const;
    glm::ivec2 Select(Surface surface);
    void UploadPassValues(const Pass& pass);
    void UploadInstances(std::span<const DrawList::Batch> batches);
    void UseProgram(const Draw& draw, WaterPictures water);
    void DrawInstances(const Draw& draw, std::size_t first, std::size_t count);

    bool m_isSoftware = false;
    unsigned m_passBuffer = 0, m_instanceBuffer = 0;
    std::map<ShaderProgram::Variant, ShaderProgram> m_programs;
    GpuCopies m_copies;
    RenderTarget m_smoothScene, m_scene, m_mirrored, m_sunken;

    glm::ivec2 m_sceneSize;
    bool m_smoothEdges = false;
    std::vector<Instance> m_instances;
    int m_drawCalls = 0;
};

}
