/*
 * Fills a draw list with quads and reads back the order and grouping of its batches. Begin starts
 * a frame for a view, Add collects draws, and SortedBatches sorts them and puts together what one
 * draw call can show. Each test turns the result into a short string, so that a wrong order can be
 * read from the failure.
 */
#include "engine/graphics/renderers/DrawList.h"
#include "engine/graphics/Camera.h"
#include "support/WorldTest.h"

using namespace engine;

namespace {

using DrawListTest = WorldTest;

TEST_F(DrawListTest, OrdersAndBatches) {
    using enum Draw::Kind;
    const Material &solid = Material::Make(Shader::Lit), &otherSolid = Material::Make(Shader::Lit);
    const Material &glass = Material::Make(Shader::Transparent), &otherGlass = Material::Make(Shader::Transparent);
    Material& target = Material::Make(Shader::Transparent);
    // Puts this material behind the other transparent ones. In the first case it is farthest away
    // and would otherwise be drawn before the glass.
    target.SetQueue(3250);
    ShaderValues red, shining;
    red.SetColour(colourProperty, Colours::red);
    // Unlike a colour, this value keeps a draw out of the batch of its neighbours.
    shining.SetFloat(PropertyId("_Emission"), 1);

    struct Added {
        const Material& material;
        float distance;
        Draw::Kind kind = Scene;
        Sorting sorting;
        const ShaderValues* overrides = nullptr;
    };
    // The first of the `draws` is called a, the second one b, and so on. `batches` is the expected order: "ca b" draws
    // c and a in one batch, then b.
    const struct {
        const char* rule;
        std::vector<Added> draws;
        // In "cb a", the nearest draw c comes first and brings along b, which has the same
        // material, although a is nearer than b. Among canvas draws, the sorting decides before
        // the queue: c and d have equal sorting and keep the order in which they were added.
        const char* batches;
    } cases[] = {
        {"queues", {{target, 9}, {glass, 5}, {solid, 7}}, "c b a"},
        {"order before distance", {{solid, 1, Scene, {0, 999}}, {otherSolid, 9}}, "b a"},
        {"solid: near first, equals together", {{otherSolid, 5}, {solid, 9}, {solid, 2}}, "cb a"},
        {"transparent: far first", {{glass, 2}, {otherGlass, 5}, {glass, 9}}, "c b a"},
        {"loose ones together", {{glass, 2, Grouped}, {otherGlass, 5, Grouped}, {glass, 9, Grouped}}, "ca b"},
        {"only colours may differ", {{solid, 1}, {solid, 2, Scene, {}, &red}, {solid, 3, Scene, {}, &shining}}, "ab c"},
        {"unseen ones", {{solid, -5}, {solid, 2000}, {solid, NAN}, {solid, 5}}, "d"},
        {"canvases",
         {{glass, 1, Canvas, {1, 0}},
          {otherGlass, 1, Canvas, {0, 5, 2}},
          {target, 1, Canvas, {0, 5, 1}},
          {solid, 9, Canvas, {0, 5, 1}}},
         "c d b a"},
        {"a model on a canvas",
         {{glass, 1, Canvas, {0, 0, 2}}, {solid, 5, OnCanvas, {0, 0, 1}}, {glass, 1, Canvas, {0, 0, 1}}},
         "c b a"},
    };

    const Camera& camera = Make<Camera>();
    DrawList list;
    for (const auto& [rule, draws, batches] : cases) {
        list.Begin(camera.GetView(), &camera);
        // The letter travels as a number in the red channel of the tint and is turned back into a
        // letter below. The tints therefore differ within a batch, which must not split it.
        for (char name = 'a'; const Added& added : draws)
            list.Add({.mesh = &Mesh::Quad(),
                      .range = Mesh::Quad().Whole(),
                      .material = &added.material,
                      .matrix = MakeMatrix({0, 0, added.distance}, noRotation, Vector3(1)),
                      .kind = added.kind,
                      .sorting = added.sorting,
                      .overrides = added.overrides,
                      .tint = {float(name++), 0, 0}});
        std::string order;
        for (const DrawList::Batch batch : list.SortedBatches()) {
            if (!order.empty()) order += ' ';
            for (const Draw* draw : batch) order += char(draw->tint.r);
        }
        EXPECT_EQ(order, batches) << rule;
    }
}

TEST_F(DrawListTest, JoinsSmallMeshesThatFollowEachOtherAndLookAlike) {
    const Material &glow = Material::Make(Shader::Additive), &smoke = Material::Make(Shader::Transparent);
    const Camera& camera = Make<Camera>();
    DrawList list;
    const auto add = [&](float distance, const Material& material, Colour tint = Colours::white) {
        // Each quad gets a mesh of its own, with the distance in its vertices instead of the
        // matrix, so that the distance can still be read after joining.
        Mesh& mesh = Asset::Make<Mesh>();
        mesh.Edit() = Mesh::Quad().Data();
        for (Vertex& vertex : mesh.Edit().vertices) vertex.position.z = distance;
        list.Add({.mesh = &mesh,
                  .range = mesh.Whole(),
                  .material = &material,
                  .matrix = Matrix(1),
                  .tint = tint,
                  .joinable = true});
    };

    // The second round shows that Begin drops the draws and joined meshes of the first.
    for (int frame = 0; frame < 2; ++frame) {
        list.Begin(camera.GetView(), &camera);
        for (const float distance : {8, 9, 4, 6, 5}) add(distance, glow);
        add(7, smoke);
        add(3, glow, Colours::red);

        // Lists the distance of each quad, with a space after each draw call.
        std::string order;
        for (const DrawList::Batch batch : list.SortedBatches()) {
            const MeshData& data = batch.front()->mesh->Data();
            const IndexRange range = batch.front()->range;
            // A quad has six indices, so every sixth one leads to a vertex of the next quad.
            for (std::uint32_t i = 0; i < range.count; i += 6)
                order += char('0' + data.vertices[data.indices[range.first + i]].position.z);
            order += ' ';
        }
        // Far ones come first. The smoke at 7 parts the glowing quads 9 and 8 from 6, 5 and 4, and
        // the red tint keeps 3 apart.
        EXPECT_EQ(order, "98 7 654 3 ");
    }
}

}
