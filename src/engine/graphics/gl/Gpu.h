#pragma once
#include "engine/graphics/gl/GpuCopies.h"
#include "engine/graphics/gl/RenderTarget.h"
#include "engine/graphics/gl/ShaderProgram.h"
#include "engine/graphics/renderers/DrawList.h"
#include <map>
#include <set>

namespace engine {

// How a texture is sampled. Smooth: with mipmaps. Tiles: repeated. Glyphs: only the alpha is stored.
ENUMERATION(PictureKind, None, Plain, Smooth, Tiles, SmoothTiles, Glyphs)

// Draws batches with OpenGL ES. Owned by the Painter. Nothing in this folder frees its OpenGL objects at the end,
// because they disappear with the context.
class Gpu {
public:
    enum class Surface { Window, Scene, Mirrored, Sunken };
    using WaterPictures = ShaderProgram::WaterPictures;
    struct Pass {
        View view;
        Surface surface = Surface::Window;
        bool foggy = false;
        WaterPictures water = WaterPictures::None; // whether reflection and refraction were drawn for this view
    };

    // The settings of a draw call. A driver may compile the shader again at the first call with new settings, which can
    // take longer than a frame.
    struct DrawState {
        Shader shader = Shader::None;
        PictureKind picture = PictureKind::None;
        bool inScene = false; // false: in the user interface
        bool flat = false;    // true: drawn without depth test
        WaterPictures water = WaterPictures::None;

        auto operator<=>(const DrawState&) const = default;
        DESCRIBE(DrawState, void, shader, picture, inScene, flat, water)
    };

    Gpu();

    bool IsSoftware() const { return m_isSoftware; }
    int DrawCalls() const { return m_drawCalls; }
    void WarmUp(const DrawState& state);
    void CopyNextTexture() { m_copies.CopyNext(); }
    // Returns, as texts, the DrawStates that the game has drawn without an earlier WarmUp(). They are only collected
    // while the performance counter FirstDraws is recorded.
    std::span<const std::string> ColdStates() const { return m_coldStates; }

    void BeginFrame(Vector2 sceneSize, bool smoothEdges);
    // Clears the depth, and the colour too if one is given.
    void Clear(Surface surface, std::optional<Colour> colour);
    void Render(const Pass& pass, std::span<const DrawList::Batch> batches);
    void ShowScene(); // copies the scene to the window if it was drawn off screen
    void EndFrame();

private:
    struct Instance {
        std::array<Vector4, 3> rows; // the first three rows of the mesh's transformation matrix
        Colour colour;
    };
    static constexpr unsigned instanceAttributes = sizeof(Instance) / sizeof(Vector4);

    static DrawState StateOf(const Draw& draw, const Pass& pass);
    static std::string Describe(const DrawState& state);
    const ShaderProgram& Program(ShaderProgram::Variant variant); // compiles the variant at the first call
    bool SceneIsApart() const;
    glm::ivec2 Select(Surface surface);
    void UploadPassValues(const Pass& pass);
    void UploadInstances(std::span<const DrawList::Batch> batches);
    void UseProgram(const Draw& draw, WaterPictures water);
    void DrawInstances(const Draw& draw, std::size_t first, std::size_t count);

    bool m_isSoftware = false;
    int m_windowSamples = 0; // above 0 if the user has forced antialiasing in the driver's settings
    unsigned m_passBuffer = 0, m_instanceBuffer = 0;
    // All meshes share one vertex array. With an array for each mesh, some drivers recompile shaders for meshes that
    // change often.
    unsigned m_vertexArray = 0;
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
