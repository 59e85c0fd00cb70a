#pragma once
#include "engine/graphics/gl/GpuCopies.h"
#include "engine/graphics/gl/RenderTarget.h"
#include "engine/graphics/gl/ShaderProgram.h"
#include "engine/graphics/renderers/DrawList.h"
#include <map>
#include <set>

namespace engine {

// How a picture is looked up: alone or side by side with itself, each also with smaller copies, or as letters.
ENUMERATION(PictureKind, None, Plain, Smooth, Tiles, SmoothTiles, Glyphs)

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

    // What a driver may compile a program anew for. It does so at the first draw, which can take longer than a frame.
    struct DrawState {
        Shader shader = Shader::None;
        PictureKind picture = PictureKind::None;
        bool inScene = false; // or on the screens
        bool flat = false;    // nothing hides it
        WaterPictures water = WaterPictures::None;

        auto operator<=>(const DrawState&) const = default;
        DESCRIBE(DrawState, void, shader, picture, inScene, flat, water)
    };

    Gpu();

    bool IsSoftware() const { return m_isSoftware; }
    int DrawCalls() const { return m_drawCalls; }
    void WarmUp(const DrawState& state);
    void CopyNextTexture() { m_copies.CopyNext(); }
    // Those whose first draw was no warming up. Noted only while the counter of first draws is recorded.
    std::span<const std::string> ColdStates() const { return m_coldStates; }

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
    static constexpr unsigned instanceAttributes = sizeof(Instance) / sizeof(Vector4);

    static DrawState StateOf(const Draw& draw, const Pass& pass);
    static std::string Describe(const DrawState& state);
    const ShaderProgram& Program(ShaderProgram::Variant variant); // compiled when it is first asked for
    bool SceneIsApart() const;
    glm::ivec2 Select(Surface surface);
    void UploadPassValues(const Pass& pass);
    void UploadInstances(std::span<const DrawList::Batch> batches);
    void UseProgram(const Draw& draw, WaterPictures water);
    void DrawInstances(const Draw& draw, std::size_t first, std::size_t count);

    bool m_isSoftware = false;
    unsigned m_passBuffer = 0, m_instanceBuffer = 0;
    unsigned m_vertexArray = 0; // one for all: some drivers compile programs anew for those that change often
    std::map<ShaderProgram::Variant, ShaderProgram> m_programs;
    std::set<DrawState> m_drawnStates;
    std::vector<std::string> m_coldStates;
    bool m_isWarmingUp = false;
    GpuCopies m_copies;
    RenderTarget m_smoothScene, m_scene, m_mirrored, m_sunken;

    glm::ivec2 m_sceneSize;
    bool m_smoothEdges = false;
    std::vector<Instance> m_instances;
    int m_drawCalls = 0;
};

}
