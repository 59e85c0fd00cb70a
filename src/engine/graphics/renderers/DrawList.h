#pragma once
#include "engine/graphics/View.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/maths/Rect.h"

namespace engine {

class Camera;

// Decides the drawing order within a render queue: higher values are drawn later.
struct Sorting {
    int layer = 0, order = 0;
    int place = 0; // index of the canvas among all canvases; compared only if the fields `layer` and `order` are equal

    auto operator<=>(const Sorting&) const = default;
};

// Triangles of a mesh, with the material and the settings for drawing them. All pointers must stay valid until the
// DrawList has been drawn.
struct Draw {
    enum class Kind : std::uint8_t {
        Scene,    // 3D scene: drawn in the order of render queue, `sorting` and distance
        Grouped,  // like Scene, but objects with the same mesh and material are drawn together, even transparent ones
        OnCanvas, // renderer below a canvas in the hierarchy: drawn after the canvas, by render queue and distance
        Canvas,   // user interface: drawn without depth test, in the order of `sorting`
    };

    // Returns the value of a shader property: the override, or else the material's value, or else the global value.
    // Returns null if none of them is set.
    const ShaderValues::Entry* FindValue(PropertyId id) const;
    Colour GetColour() const; // the shader property "_Color", multiplied by the tint
    bool IsMirrored() const { return glm::determinant(glm::mat3(matrix)) < 0; }

    const Mesh* mesh = nullptr;
    IndexRange range;
    const Material* material = nullptr;
    Matrix matrix;
    Kind kind = Kind::Scene;
    Sorting sorting;
    Texture* texture = nullptr;              // replaces the material's main texture, "_MainTex"
    const ShaderValues* overrides = nullptr; // these values replace the material's
    Colour tint = Colours::white;            // multiplies the shader property "_Color"
    Rect clip{0, 0, 1, 1};                   // the visible area in viewport points, 0 to 1
    bool twoSided = false;                   // true: two-sided even if the material is not
    bool overScreen = false;                 // true: the matrix gives points on the screen (0 to 1); no depth test
    bool fillsScreen = false;                // true: opaque and fills the screen, so nothing below it is drawn
    // True if DrawList may merge this Draw with others into one mesh. Set it only if the mesh is small and has indices,
    // and `range` covers the whole mesh.
    bool joinable = false;
};

// Everything that is drawn in one view, as a list of Draw objects. Sorts them and joins equal ones into batches, each
// of which is one draw call.
class DrawList {
public:
    // A group of Draw objects that differ only in matrix and colour.
    using Batch = std::span<const Draw* const>;

    void Begin(const View& view, const Camera* camera);
    const View& GetView() const { return m_view; }
    // Returns null in the last pass of a frame, which draws on top of what the cameras have drawn. World coordinates
    // are then screen pixels, counted from the bottom left.
    const Camera* GetCamera() const { return m_camera; }
    bool Sees(const Bounds& worldBounds) const;

    // Leaves out 3D objects outside the view, and anything without a mesh, material or triangles.
    void Add(const Draw& draw);
    void AddScreenQuad(const Material& material, Colour colour);

    std::span<const Batch> SortedBatches();
    std::span<const Batch> BatchesAsAdded();

private:
    struct Rank {
        int queue = 0;
        Sorting sorting;
        int innerQueue = 0;      // the material's render queue; decides the order of the renderers on the same canvas
        float groupDistance = 0; // smallest `distance` among the Draw objects with the same mesh and material
        std::uint32_t group = 0;
        // For sorting: the distance from the camera. Negative for transparent objects, so that the farthest is drawn
        // first.
        float distance = 0;
        std::uint32_t index = 0;

        auto operator<=>(const Rank&) const = default;
    };

    Rank RankOf(const Draw& draw, Vector3 centre) const;
    void GroupEquals();
    void JoinNeighbours();

    View m_view;
    const Camera* m_camera = nullptr;
    std::array<Plane, 6> m_frustum;
    std::vector<Draw> m_draws;
    std::vector<Rank> m_ranks;
    std::optional<Rank> m_lowest; // nothing below this is drawn
    std::vector<const Draw*> m_ordered;
    std::vector<Batch> m_batches;
    std::vector<Draw> m_joinedDraws;
    Ref<Mesh> m_joinedMesh;
};

}
