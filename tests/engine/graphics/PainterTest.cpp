/*
 * Renders small scenes and compares single pixels with colours worked out by hand. DrawFrame asks
 * for a picture, runs a frame and keeps the bytes, from which Expect reads the pixel under a point
 * at distance 10. Around this, the tests cover lighting, fog, draw order, several cameras, water,
 * loose meshes, texture memory and allocations. What the fixture offers serves to place tiles
 * where their expected colours don't disturb each other.
 */
#include "engine/graphics/renderers/Painter.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/graphics/Shapes.h"
#include "engine/graphics/renderers/SkinnedRenderer.h"
#include "engine/graphics/renderers/Water.h"
#include "engine/profiling/EngineCounters.h"
#include "support/AllocationCounter.h"
#include "support/WorldTest.h"
#include <cstring>

using namespace engine;
using shapes::MakePaint, shapes::Place;

namespace {

// Draws a green bar along the bottom edge of the screen, with its right half clipped away.
class ClippedBar : public Drawable {
public:
    // Without a camera, the matrix below is in screen pixels: the bar spans x from 0 to 400 and y
    // from 0 to 20. The clip is in shares of the screen, so it ends at pixel 200.
    bool IsShownBy(const Camera* camera) const override { return !camera; }
    void AddDraws(DrawList& list) override {
        list.Add({.mesh = &Mesh::Quad(),
                  .range = Mesh::Quad().Whole(),
                  .material = &Material::Default(Shader::Interface),
                  .matrix = MakeMatrix({200, 10, 0}, noRotation, {400, 20, 1}),
                  .kind = Draw::Kind::Canvas,
                  .texture = &glyphs,
                  .tint = Colours::green,
                  .clip = {0, 0, 0.5f, 1}});
    }

    Texture& glyphs = Texture::MakeCoverage(1, 1);
    DESCRIBE(ClippedBar, Drawable)
};
REGISTER_TYPE(ClippedBar);

class RedVeil : public Component, public CameraOverlay {
    void OnCameraDrawn(DrawList& list) override {
        list.AddScreenQuad(Material::Default(Shader::Additive), {1, 0, 0, 0.5f});
    }
    DESCRIBE(RedVeil, Component)
};
REGISTER_TYPE(RedVeil);

// Test fixture with a camera at the origin. At a distance of 10, it sees x and y from -10 to 10.
class PainterTest : public WorldTest {
protected:
    static constexpr int side = 400;

    PainterTest() {
        Window::SetSize(side, side);
        m_camera.SetFieldOfView(90);
        m_camera.SetBackground(Colours::black);
    }

    void DrawFrame(float seconds = frameTime) {
        // The request has to come before the frame whose picture is taken.
        Window::RequestPicture();
        RunFrames(1, seconds);
        m_pixels = Window::TakePicture().value().rgba;
    }
    Colour SeenAt(Vector3 point) const {
        // The picture starts with its bottom row. The middle of the view, (0.5, 0.5), is pixel
        // (200, 200), whose four bytes start at (200 × 400 + 200) × 4 = 320800. Points outside the
        // view must not be asked for.
        const glm::ivec2 pixel = m_camera.WorldToViewport(point) * float(side);
        Colour32 bytes;
        std::memcpy(&bytes, &m_pixels.at((pixel.y * side + pixel.x) * sizeof(bytes)), sizeof(bytes));
        return ToColour(bytes);
    }
    void Expect(const char* what, Vector2 point, Colour expected) const {
        const Colour seen = SeenAt({point, 10});
        // The tolerance is for the length of the whole colour difference, not for each channel.
        EXPECT_LT(glm::length(ToVector(seen - expected)), 0.06f) << what << " is " << ToText(seen);
    }
    // Position and size grow with the distance, so the tile covers the same part of the screen at
    // any distance. At 10 it is 2 wide, at 40 it is 8 wide and four times as far from the axis.
    static MeshRenderer& Tile(Ref<Material> material, Vector2 point, float distance = 10) {
        return Place(Mesh::Quad(), material, Vector3(point, 10) * (distance / 10), Vector3(distance / 5));
    }
    static void AddBentTile(Vector2 rest, Vector2 posed);
    void BuildTestScene();

    Camera& m_camera = Make<Camera>();
    std::string m_pixels;
};

// Makes a skin that rests in one place while its bone stands in another. The bone's object must
// have the name that the mesh gives the bone, "Hip". With the rest at x = 50, the tile is visible
// only if culling goes by the posed place.
void PainterTest::AddBentTile(Vector2 rest, Vector2 posed) {
    Mesh& mesh = Asset::Copy(Mesh::Quad());
    mesh.Edit().bones = {{"Hip"}};
    mesh.Edit().influences.resize(4);
    Object& model = Object::Make("Model");
    model.SetLocalPosition({rest, 10});
    Object::Make("Hip", model).SetPosition({posed, 10});
    SkinnedRenderer& skin = Object::Make("Skin", model).Add<SkinnedRenderer>();
    skin.SetMesh(mesh);
    skin.SetMaterial(MakePaint(Shader::Unlit, Colours::magenta));
}

void PainterTest::BuildTestScene() {
    // At distance 40, halfway from 20 to 60, the fog takes half: red becomes (0.5, 0, 0.5). Added
    // light is only dimmed, to (0.5, 0, 0), as the fog's own blue must not be added as well.
    Shared<RenderSettings>() = {.ambient = {0.2f, 0.2f, 0.2f},
                                .fog = true,
                                .fogMode = FogMode::Linear,
                                .fogColour = Colours::blue,
                                .fogStart = 20,
                                .fogEnd = 60};
    Light& sun = Make<Light>();
    sun.SetColour({1, 0.5f, 0});
    // The light falls at 60 degrees to the direction in which the tiles face. The cosine is 0.5,
    // so a white tile shows 0.2 + 0.5 × (1, 0.5, 0) = (0.7, 0.45, 0.2).
    sun.GetObject().SetLocalRotation(FromEuler(60, 0, 0));

    Material& red = MakePaint(Shader::Unlit, Colours::red);
    Tile(nullptr, {-8, 8});
    Tile(red, {-4, 8}, 40);
    Tile(MakePaint(Shader::Additive, Colours::red), {0, 8}, 40);
    Tile(red, {4, 8}).GetObject().SetLocalRotation(FromEuler(0, 180, 0));
    // A negative scale turns the winding of the triangles round, and the front must still count as
    // the front.
    Tile(red, {8, 8}).GetObject().SetLocalScale({-2, 2, 2});

    // Added before the red wall behind it, but it has to be drawn after it to blend to (0.5, 0.5,
    // 0).
    Tile(MakePaint(Shader::Transparent, {0, 1, 0, 0.5f}), {-8, 4}, 5);
    Tile(red, {-8, 4});
    Tile(red, {-4, 4}).Overrides().SetColour(colourProperty, Colours::cyan);
    Tile(red, {0, 4}).GetObject().SetLayer(11);
    m_camera.SetCullingMask({~LayerMask::Of(11).bits});
    Tile(Material::Make(Shader::Underwater), {4, 4});
    // Halves the light of the lit tile: (0.7, 0.45, 0.2) becomes about (0.35, 0.22, 0.1).
    ShaderValues::Global().SetFloat(PropertyId("_UnderWaterLight"), 0.5f);

    Texture& bands =
        Texture::FromPicture({1, 4, {{255, 0, 0, 255}, {255, 0, 0, 255}, {255, 255, 0, 255}, {255, 255, 0, 255}}}, {});
    Material& scrolled = Material::Make(Shader::Scrolling);
    scrolled.SetTexture(PropertyId("_SecondTex"), bands);
    // The middle of the tile now shows height 0.5 + 0.25 = 0.75 of the bands, which is inside the
    // yellow half. Without the offset it would lie on the border between red and yellow.
    scrolled.SetTextureOffset(PropertyId("_SecondTex"), {0, 0.25f});
    Tile(scrolled, {8, 4});
    Material& dome = Material::Make(Shader::Skydome);
    dome.SetTexture(PropertyId("_Texture2"), Texture::FromPicture(Picture::Filled(1, 1, {0, 255, 0, 255}), {}));
    // A quarter of white and three quarters of green give (0.25, 1, 0.25). At distance 500, any
    // fog would turn the dome wholly blue.
    dome.SetFloat(PropertyId("_Blend"), 0.75f);
    Tile(dome, {-8, 0}, 500).SetSortingOrder(999);
    AddBentTile({50, 0}, {4, 0});
}

TEST_F(PainterTest, DrawsTheTestSceneAtEveryResolution) {
    BuildTestScene();
    ClippedBar& bar = Make<ClippedBar>();
    DrawFrame();
    Expect("an empty glyph texture", {-5, -9.5f}, Colours::black);
    // The texture has been drawn before, so this also checks that a later write reaches the
    // screen.
    bar.glyphs.Write(0, 0, 1, 1, std::array<std::uint8_t, 1>{255});

    for (const float share : {1.0f, 0.4f}) {
        SetSceneResolutionScale(share);
        DrawFrame();
        Expect("ambient light and half the sun", {-8, 8}, {0.7f, 0.45f, 0.2f});
        Expect("half in the fog", {-4, 8}, {0.5f, 0, 0.5f});
        Expect("added light in the fog", {0, 8}, {0.5f, 0, 0});
        Expect("a back side", {4, 8}, Colours::black);
        Expect("a mirrored object", {8, 8}, Colours::red);
        Expect("glass before a wall", {-8, 4}, {0.5f, 0.5f, 0});
        Expect("an override", {-4, 4}, Colours::cyan);
        Expect("a masked layer", {0, 4}, Colours::black);
        Expect("the global light under water", {4, 4}, {0.35f, 0.22f, 0.1f});
        Expect("a scrolled second picture", {8, 4}, Colours::yellow);
        Expect("the dome, blended and without fog", {-8, 0}, {0.25f, 1, 0.25f});
        Expect("a skin that its bone has brought into view", {4, 0}, Colours::magenta);
        // The x of -0.025 is at 199.5 pixels and thus in pixel 199, the last one inside the clip.
        // The next check hits pixel 200.
        Expect("the last pixel of the bar", {-0.025f, -9.5f}, Colours::green);
        Expect("the first pixel beyond its clip", {0.025f, -9.5f}, Colours::black);
    }
}

TEST_F(PainterTest, ALaterCameraKeepsThePictureAndCoversOverlays) {
    // One unit wide at distance 1, it covers x and y from -5 to 5 at distance 10, so both points
    // checked below lie on it.
    Tile(MakePaint(Shader::Unlit, Colours::blue), {0, 0}, 1).GetObject().SetLocalScale({1, 1, 1});
    m_camera.GetObject().Add<RedVeil>();
    m_camera.SetCullingMask(LayerMask::Of(0));
    Camera& screens = Make<Camera>();
    screens.SetOrder(1);
    screens.SetOrthographic(true);
    screens.SetBackground(Colours::yellow);
    screens.SetCullingMask(LayerMask::Of(5));
    // Lies far behind the blue tile in depth. It shows only if the second camera starts with fresh
    // depth, and it stays pure green only if the veil is drawn before that camera.
    Place(Mesh::Quad(), MakePaint(Shader::Unlit, Colours::green), {0, 0, 900}).GetObject().SetLayer(5);

    DrawFrame();
    Expect("the later camera's quad", {0, 0}, Colours::green);
    // Blue with half of red added. The second camera's yellow must not appear while another camera
    // has drawn before it.
    Expect("the veiled scene", {3, 3}, {0.5f, 0, 1});
    m_camera.SetEnabled(false);
    DrawFrame();
    Expect("the background of the camera that is now the first", {3, 3}, Colours::yellow);
}

TEST_F(PainterTest, WaterShowsWhatItsModeAllows) {
    Material& black = Material::Make(Shader::Water);
    // Black water without sparkle adds no light of its own, so any red or green seen in it comes
    // from the tiles.
    black.SetColour(PropertyId("_SurfaceColor"), Colours::black);
    black.SetFloat(PropertyId("_Sparkle"), 0);
    Water& water = Place(shapes::MakeFloor(), black, {0, -4, 0}, Vector3(3000)).GetObject().Add<Water>();
    Tile(MakePaint(Shader::Unlit, Colours::red), {-3, -1});
    Tile(MakePaint(Shader::Unlit, Colours::green), {3, -7});

    for (const Water::Mode mode : {Water::Mode::Simple, Water::Mode::Reflective, Water::Mode::Refractive}) {
        water.SetMode(mode);
        DrawFrame();
        // The water lies at y = -4, so the red tile at y = -1 is mirrored to y = -7. The green
        // tile really is at y = -7 and can only be seen through the surface.
        EXPECT_EQ(SeenAt({-3, -7, 10}).r > 0.08f, mode != Water::Mode::Simple) << NameOf(mode);
        EXPECT_EQ(SeenAt({3, -7, 10}).g > 0.08f, mode == Water::Mode::Refractive) << NameOf(mode);
    }
}

TEST_F(PainterTest, DrawsWithADriverThatLacksMultisampling) {
    setenv("GALLIUM_DRIVER", "softpipe", /*overwrite=*/true);
    // Restores the environment however the test ends, so that later tests get their usual driver.
    const Finally unset([] { unsetenv("GALLIUM_DRIVER"); });
    Tile(MakePaint(Shader::Unlit, Colours::red), {0, 0});
    DrawFrame();
    Expect("the tile", {0, 0}, Colours::red);
}

TEST_F(PainterTest, LooseMeshesAreOneCallForOneFrame) {
    Window::RequestPicture();
    ShaderValues overrides;
    for (int i = 0; i < 160; ++i) {
        // The same object is changed for each quad, so DrawMesh has to take over the values during
        // the call. Quad 80 is at x = 0 with red 80 / 160 = 0.5, which is the colour checked
        // below.
        overrides.SetColour(colourProperty, {i / 160.0f, 0, 1});
        const Matrix matrix = MakeMatrix({(i - 80) / 20.0f, 0, 10}, noRotation, {0.05f, 1, 1});
        DrawMesh(Mesh::Quad(), Material::Default(Shader::Transparent), matrix, 0, &overrides);
    }
    DrawFrame();
    // Different colours alone must not split the call.
    EXPECT_EQ(Shared<Painter>().DrawCalls(), 1);
    Expect("the one in the middle", {0, 0}, {0.5f, 0, 1});
    DrawFrame();
    Expect("its place a frame later", {0, 0}, Colours::black);
}

TEST_F(PainterTest, ALargeTextureThatDoesNotFitTheMemoryKeepsNoOtherFromBeingCopiedAhead) {
    Device::memory.Set(64); // leaves 4 MB for textures
    // With four bytes per pixel, the first texture takes 8 MB, more than the whole budget, and the
    // second 2 MB. The large one comes first, so copying has to get past it.
    for (const int height : {2048, 512})
        Loader().LoadFields(Asset::Make<Texture>(),
                            Texture::ToAuthored(Picture::Filled(1024, height), {.repeats = false, .smallerCopies = 1}));
    CounterRecorder bytes(EngineCounters::Find(CounterCategory::Render, "Used Textures Bytes"), 1);
    bytes.Start();
    for (int i = 0; i < 10; ++i) {
        Shared<Painter>().CopyAhead();
        DrawFrame();
    }
    // Shifting by 20 turns bytes into whole megabytes. Just the small texture has been copied.
    EXPECT_EQ(bytes.Samples().back() >> 20, 2);
}

TEST_F(PainterTest, ADeviceWithLittleMemoryFreesTexturesThatNothingDraws) {
    constexpr int smallDevice = 2048, megabyte = 1 << 20;
    Texture& texture = Asset::Make<Texture>();
    // Takes 2 MB, so a total below 1 MB means that this texture has been freed.
    Loader().LoadFields(texture, Texture::ToAuthored(Picture::Filled(512, 1024, {255, 0, 0, 255}), {}));
    Material& picture = Material::Make(Shader::Unlit);
    picture.SetTexture(mainTextureProperty, texture);
    MeshRenderer& tile = Tile(picture, {0, 0});
    CounterRecorder bytes(EngineCounters::Find(CounterCategory::Render, "Used Textures Bytes"), 1);
    bytes.Start();
    for (const int memory : {smallDevice, 2 * smallDevice}) {
        Device::memory.Set(memory);
        tile.SetEnabled(true);
        DrawFrame();
        // In the second round, the texture may have been freed before and must come back with its
        // picture.
        Expect("the picture", {0, 0}, Colours::red);
        tile.SetEnabled(false);
        RunSeconds(40); // a pause, in which nothing is drawn
        // The values are the seconds of drawn frames so far, as each round draws 20 frames of one
        // second. If the pause before counted as well, the texture would already be gone at 20.
        for (const int seconds : {20, 40}) {
            for (int i = 0; i < 20; ++i) DrawFrame(1);
            const bool isFreed = memory == smallDevice && seconds > 30;
            EXPECT_EQ(bytes.Samples().back() < megabyte, isFreed) << memory << ", " << seconds;
        }
    }
}

TEST_F(PainterTest, ASteadyDrawnFrameAllocatesOnlyThePictureThatIsTaken) {
    BuildTestScene();
    Place(shapes::MakeFloor(), Material::Make(Shader::Water), {0, -4, 0})
        .GetObject()
        .Add<Water>()
        .SetMode(Water::Mode::Refractive);
    const auto draw = [&] {
        Window::RequestPicture();
        DrawMesh(Mesh::Quad(), nullptr, MakeMatrix({0, 0, 5}, noRotation, Vector3(1)), 0, &ShaderValues::Global());
        RunFrames(1);
    };
    // The first frames may allocate, as buffers grow to the size that the scene needs. Counting
    // starts only after them.
    for (int i = 0; i < 3; ++i) draw();
    const AllocationCounter allocations;
    draw();
    // The one allocation allowed is for the picture that each frame hands out.
    EXPECT_LE(allocations.Count(), 1u);
}

}
