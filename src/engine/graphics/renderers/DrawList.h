#pragma once
#include "engine/graphics/View.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/maths/Rect.h"

namespace engine {

class Camera;

// Where something is drawn among the others of its queue; higher is later.
struct Sorting {
    int layer = 0, order = 0;
    int place = 0; // of a canvas among those of the same order, by the hierarchy

    auto operator<=>(const Sorting&) const = default;
};

// Some triangles to draw. What it points to must last until the list has been drawn, which is before game code runs.
struct Draw {
    enum class Kind : std::uint8_t {
        Scene,    // by queue, sorting and distance; left out when the view cannot see it
        Grouped,  // the same, but together with its equals even if it is transparent
        OnCanvas, // like a scene of its own, right above the canvas with the same sorting
        Canvas,   // in the transparent queue by its sorting, then as it was added; hidden by nothing
    };

    // The value that counts: the override, else the material's, else the global one. None if nobody has one.
    const ShaderValues::Entry* FindValue(PropertyId id) const;
    Colour GetColour() const; // with the tint
    bool IsMirrored() const { return glm::determinant(glm::mat3(matrix)) < 0; }

    const Mesh* mesh = nullptr;
    IndexRange range;
    const Material* material = nullptr;
    Matrix matrix;
    Kind kind = Kind::Scene;
    Sorting sorting;
    Texture* texture = nullptr;              // in place of the material's "_MainTex"
    const ShaderValues* overrides = nullptr; // count before the material's values
    Colour tint = Colours::white;            // multiplies "_Color"
    Rect clip{0, 0, 1, 1};                   // in viewport points
    bool twoSided = false;                   // whatever the material says
    bool overScreen = false;                 // the matrix leads to viewport points, and nothing hides it
    bool joinable = false;                   // a whole mesh with indices, small enough to be copied in every frame
};

// The draws of one view. It puts them in order and joins equal ones into batches, each of which is one draw call.
class DrawList {
public:
    // Draws that differ only in matrix and colour.
    using Batch = std::span<const Draw* const>;

    void Begin(const View& view, const Camera* camera);
    const View& GetView() const { return m_view; }
    // None in the last pass of a frame, whose world is the screen: x and y are pixels from its bottom left.
    const Camera* GetCamera() const { return m_camera; }
    bool Sees(const Bounds& worldBounds) const;

    // One without mesh, material or triangles is left out.
    void Add(const Draw& draw);
    void AddScreenQuad(const Material& material, Colour colour); // over the whole picture

    std::span<const Batch> SortedBatches();
    std::span<const Batch> BatchesAsAdded();

private:
    struct Rank {
        int queue = 0;
        Sorting sorting;
        int innerQueue = 0;      // among what stands on one canvas
        float groupDistance = 0; // of the first of its equals; negative where the far ones come first
        std::uint32_t group = 0;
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
    std::vector<const Draw*> m_ordered;
    std::vector<Batch> m_batches;
    std::vector<Draw> m_joinedDraws;
    Ref<Mesh> m_joinedMesh;
};

}
