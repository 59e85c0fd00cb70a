/*
 * Draws batches with OpenGL ES into the window, the scene or one of two pictures for water.
 * BeginFrame() fixes the scene's size, on which the other surfaces except the window depend.
 * Clear() and Render() then fill the surfaces, ShowScene() copies an off-screen scene to the
 * window, and EndFrame() closes the frame. Render() uploads the values of the pass and one
 * instance for each draw, then makes at most one draw call for each batch, with the state and
 * program taken from the batch's first draw. WarmUp() sends a small square along the same path.
 */
#include "engine/graphics/gl/Gpu.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/profiling/EngineCounters.h"
#include "engine/scene/Object.h"
#include <GLES3/gl3.h>
#include <numbers>

namespace engine {
namespace {

using Blend = ShaderTraits::Blend;

// Water shows two pictures: the reflection, and what lies below the surface. They have a third of the scene's width and
// height. This is enough, because ripples blur them.
constexpr int waterPictureDivisor = 3;

// The uniform block "Pass" of the shaders.
struct PassValues {
    Matrix viewProjection;
    Vector4 eye;     // w: the time in seconds
    Vector4 forward; // w: 1 for a camera with perspective, else 0
    Vector4 ambient;
    std::array<Vector4, Light::mostAtOnce> toLight, lightColour;
    Vector4 fogColour;
    // The fraction of its own colour that an object at distance d keeps in fog:
    // Linear fog (fog.z is 0): fog.x * d + fog.y
    // Exponential fog (fog.z is 1): exp2(fog.x * d + fog.y)
    Vector4 fog;
};

// Returns the coefficients for PassValues::fog. Without fog they are 0 and 1, so objects keep all
// of their colour at any distance. Linear fog from 10 to 60 gives -0.02 and 1.2, which is 1 at
// distance 10 and 0 at distance 60.
Vector4 FogLine(const RenderSettings& settings, bool foggy) {
    if (!foggy || !settings.fog) return {0, 1, 0, 0};
    // The factor log2(e) changes the base: exp2(-density * log2(e) * d) equals exp(-density * d).
    if (settings.fogMode == FogMode::Exponential) return {-settings.fogDensity * std::numbers::log2e_v<float>, 0, 1, 0};
    // The minimum avoids a division by zero if the fog ends where it starts, or before.
    const float range = std::max(settings.fogEnd - settings.fogStart, 0.01f);
    return {-1 / range, settings.fogEnd / range, 0, 0};
}

glm::ivec2 WindowSize() { return {Window::Width(), Window::Height()}; }

void Switch(GLenum feature, bool on) { on ? glEnable(feature) : glDisable(feature); }

// Colour and alpha have separate factors. Additive drawing leaves the alpha of the target
// unchanged. Otherwise the alpha accumulates: 0.5 drawn over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75.
void SetBlending(Blend blend) {
    Switch(GL_BLEND, blend != Blend::Solid);
    if (blend == Blend::Additive) glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
    else glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// Takes the clip as fractions of the surface. It rounds the corners, not the extent, so that two
// clips with a common edge meet at the same pixel. A clip outside the surface gets an extent of 0,
// and nothing is drawn.
void SetClip(const Rect& clip, Vector2 size) {
    const auto pixel = [&](Vector2 point) {
        return glm::ivec2(RoundToInt(Clamp01(point.x) * size.x), RoundToInt(Clamp01(point.y) * size.y));
    };
    const glm::ivec2 min = pixel(clip.Min()), extent = glm::max(pixel(clip.Max()) - min, 0);
    Switch(GL_SCISSOR_TEST, extent != glm::ivec2(size));
    glScissor(min.x, min.y, extent.x, extent.y);
}

void SetState(const Draw& draw, const View& view, Vector2 size) {
    const ShaderTraits& traits = draw.material->Traits();
    SetBlending(traits.blend);
    SetClip(draw.clip, size);
    Switch(GL_DEPTH_TEST, draw.kind != Draw::Kind::Canvas && !draw.overScreen);
    glDepthMask(traits.WritesDepth());
    Switch(GL_CULL_FACE, !draw.twoSided && !draw.material->TwoSided());
    // A mirrored object reverses the order of a triangle's corners, and so does a mirrored view;
    // together they cancel out. insideOut reverses it once more. For an ordinary draw in an
    // ordinary view, false == false is true, so clockwise triangles face the front.
    glFrontFace((draw.IsMirrored() == view.mirrored) != traits.insideOut ? GL_CW : GL_CCW);
}

// Tells the graphics card that this part of the framebuffer is no longer needed. Otherwise, a card that draws in tiles
// would write it to memory.
void Discard(GLenum framebuffer, GLenum attachment) { glInvalidateFramebuffer(framebuffer, 1, &attachment); }

// The draw's own texture comes first, but only for the main texture property. Then follow the
// value found by the draw and the material's texture. The result can be null.
Texture* TextureFor(const Draw& draw, PropertyId id) {
    if (draw.texture && id == mainTextureProperty) return draw.texture;
    const ShaderValues::Entry* value = draw.FindValue(id);
    // Use the material's texture if `value` sets only the texture's scale and offset.
    return (value && value->texture ? value->texture : draw.material->GetTexture(id)).Get();
}

PictureKind PictureKindOf(const Texture& texture) {
    if (texture.IsCoverage()) return PictureKind::Glyphs;
    const Texture::Sampling sampling = texture.GetSampling();
    if (sampling.smallerCopies > 0) return sampling.repeats ? PictureKind::SmoothTiles : PictureKind::Smooth;
    return sampling.repeats ? PictureKind::Tiles : PictureKind::Plain;
}

// Returns small textures of different sizes for WarmUp(), because some drivers compile a shader again if a texture's
// size is not a power of two.
PooledList<Ref<Texture>> MakePicturesOf(PictureKind kind) {
    // One null entry, so that the loop in WarmUp() still runs once, without a texture.
    if (kind == PictureKind::None) return {nullptr};
    if (kind == PictureKind::Glyphs) return {Texture::MakeCoverage(4, 4)};
    const bool isSmooth = kind == PictureKind::Smooth || kind == PictureKind::SmoothTiles;
    const Texture::Sampling sampling{.repeats = kind == PictureKind::Tiles || kind == PictureKind::SmoothTiles,
                                     .smallerCopies = isSmooth ? 2 : 0};
    PooledList<Ref<Texture>> pictures;
    for (const glm::ivec2& size : {glm::ivec2(4, 4), {4, 5}, {5, 4}, {5, 5}})
        pictures.push_back(Texture::FromPicture(Picture::Filled(size.x, size.y), sampling));
    return pictures;
}

// The white texture counts as none here and in StateOf(), so a material that has only this one
// uses the program variant without textures.
bool IsTextured(const Draw& draw) {
    for (const ShaderTraits::Property& property : draw.material->Traits().properties) {
        if (property.kind != ShaderTraits::Property::Kind::Texture) continue;
        const Texture* texture = TextureFor(draw, property.id);
        if (texture && texture != &Texture::White()) return true;
    }
    return false;
}

// While a buffer is bound, OpenGL reads the pointer arguments of its attribute and index functions
// as byte offsets into that buffer.
const void* Offset(std::size_t bytes) { return reinterpret_cast<const void*>(bytes); }

}

// Reduces a draw to the settings that matter for compilation. If several properties have a texture
// other than white, the last one decides the picture kind. The water pictures count as part of the
// scene.
Gpu::DrawState Gpu::StateOf(const Draw& draw, const Pass& pass) {
    DrawState state{.shader = draw.material->GetShader(),
                    .inScene = pass.surface != Surface::Window,
                    .flat = draw.kind == Draw::Kind::Canvas || draw.overScreen};
    // Set only for water, as in UseProgram(). Otherwise the same state of another shader would
    // appear as two.
    if (state.shader == Shader::Water) state.water = pass.water;
    for (const ShaderTraits::Property& property : draw.material->Traits().properties)
        if (property.kind == ShaderTraits::Property::Kind::Texture)
            if (const Texture* texture = TextureFor(draw, property.id); texture && texture != &Texture::White())
                state.picture = PictureKindOf(*texture);
    return state;
}

std::string Gpu::Describe(const DrawState& state) {
    return fmt::format("{{ shader: {}, picture: {}, inScene: {}, flat: {}, water: {} }}", NameOf(state.shader),
                       NameOf(state.picture), state.inScene, state.flat, NameOf(state.water));
}

Gpu::Gpu() {
    // glGetString() returns null if it fails, and a string_view must not be made from null.
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view renderer = name ? name : "";
    m_isSoftware = renderer.contains("llvmpipe") || renderer.contains("softpipe");
    // GL_SAMPLES describes the bound framebuffer, so the window's must be bound before the query.
    glBindFramebuffer(GL_FRAMEBUFFER, Window::Framebuffer());
    glGetIntegerv(GL_SAMPLES, &m_windowSamples);
    glGenBuffers(1, &m_passBuffer);
    glGenBuffers(1, &m_instanceBuffer);
    glGenVertexArrays(1, &m_vertexArray);
    glBindVertexArray(m_vertexArray);
    // The vertex array remembers these settings, so they are made only once. A divisor of 0
    // advances an attribute with each vertex, 1 with each instance.
    for (unsigned i = 0; i < ShaderProgram::firstInstanceAttribute + instanceAttributes; ++i) {
        glEnableVertexAttribArray(i);
        glVertexAttribDivisor(i, i >= ShaderProgram::firstInstanceAttribute);
    }
}

void Gpu::BeginFrame(Vector2 sceneSize, bool smoothEdges) {
    // Keeps the scene between one pixel and the size of the window: in a window of 1920 x 1080, a
    // size of 2000 x 0.2 becomes 1920 x 1.
    m_sceneSize = glm::clamp(glm::ivec2(glm::round(sceneSize)), glm::ivec2(1), WindowSize());
    m_smoothEdges = smoothEdges;
    m_drawCalls = 0;
    m_copies.FreeUnused();
    // Unlike the default GL_LESS, this lets a surface be drawn again at exactly the same depth.
    glDepthFunc(GL_LEQUAL);
    glDisable(GL_DITHER);
}

void Gpu::EndFrame() {
    glDisable(GL_SCISSOR_TEST);
    // Index buffers that are bound after the frame would otherwise change the shared vertex array.
    glBindVertexArray(0);
    if (!Device::developmentBuild()) return; // glGetError() is slow: call it only in development builds
    if (const GLenum error = glGetError(); error != GL_NO_ERROR) LogError("OpenGL error {:#x} in this frame", error);
}

// Returns whether the scene is drawn off screen, and then copied. OpenGL ES can't copy into a multisampled window.
bool Gpu::SceneIsApart() const { return m_windowSamples == 0 && (m_smoothEdges || m_sceneSize != WindowSize()); }

// Makes the surface the target of the next draws and returns its size in pixels.
glm::ivec2 Gpu::Select(Surface surface) {
    glm::ivec2 size = m_sceneSize;
    if (surface == Surface::Mirrored || surface == Surface::Sunken) {
        // A scene of 1920 x 1080 gives pictures of 640 x 360. The maximum keeps very small scenes
        // from reaching 0.
        size = glm::max(size / waterPictureDivisor, 1);
        (surface == Surface::Mirrored ? m_mirrored : m_sunken).Select(size);
    } else if (surface == Surface::Scene && SceneIsApart()) {
        (m_smoothEdges ? m_smoothScene : m_scene).Select(size, m_smoothEdges);
    } else {
        // Also reached for Surface::Scene if the scene is not apart. It is then drawn straight
        // into the window.
        size = WindowSize();
        glBindFramebuffer(GL_FRAMEBUFFER, Window::Framebuffer());
    }
    glViewport(0, 0, size.x, size.y);
    // The scissor test limits clearing and copying too, so the clip of an earlier draw must not
    // remain active.
    glDisable(GL_SCISSOR_TEST);
    return size;
}

void Gpu::Clear(Surface surface, std::optional<Colour> colour) {
    Select(surface);
    // glClear() leaves the depth as it is while the depth mask is off, and the last SetState() may
    // have turned it off.
    glDepthMask(GL_TRUE);
    if (colour) glClearColor(colour->r, colour->g, colour->b, colour->a);
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT | (colour ? GL_COLOR_BUFFER_BIT : 0));
}

void Gpu::ShowScene() {
    if (!SceneIsApart()) return;
    // Binds the scene's framebuffer again, because Discard() acts on the one that is bound.
    Select(Surface::Scene);
    Discard(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT);
    // Takes two copies: OpenGL ES can't merge the samples and scale the picture at once. The first
    // copy merges them at the same size, and the one below scales the result to the window.
    if (m_smoothEdges) {
        m_scene.Select(m_sceneSize);
        m_smoothScene.CopyToSelected(m_sceneSize);
        Discard(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0);
    }
    // The argument is evaluated before the copy starts, so the window is already the target.
    m_scene.CopyToSelected(Select(Surface::Window));
}

void Gpu::Render(const Pass& pass, std::span<const DrawList::Batch> batches) {
    if (batches.empty()) return;
    const Vector2 size = Select(pass.surface);
    UploadPassValues(pass);
    UploadInstances(batches);
    glBindVertexArray(m_vertexArray);

    const bool forWater = pass.surface == Surface::Mirrored || pass.surface == Surface::Sunken;
    // Null while the counter is not recorded. In that case m_drawnStates and m_coldStates don't
    // grow.
    PerformanceCounter* const firstDraws = EngineCounters::IfRecorded(EngineCounters::Id::FirstDraws);
    std::size_t firstInstance = 0;
    for (const DrawList::Batch batch : batches) {
        const Draw& draw = *batch.front();
        // Water is left out of the pictures that it shows itself.
        if (!forWater || draw.material->GetShader() != Shader::Water) {
            SetState(draw, pass.view, size);
            UseProgram(draw, pass.water);
            // insert() reports true only for a state that is not in the set yet. States drawn by
            // WarmUp() are inserted too, so the game's later draws with them don't count as cold.
            const bool isFirst = firstDraws && m_drawnStates.insert(StateOf(draw, pass)).second;
            if (isFirst && !m_isWarmingUp) m_coldStates.push_back(Describe(StateOf(draw, pass)));
            // Lives until the end of this block, so it covers the draw call but not the choice of
            // the program above.
            const PerformanceCounter::Timing timing(isFirst ? firstDraws : nullptr);
            DrawInstances(draw, firstInstance, batch.size());
        }
        // Skipped batches count as well, because UploadInstances() has stored all of them. If a
        // skipped batch has 3 draws, the next one starts at instance 3.
        firstInstance += batch.size();
    }
}

// Draws a square in this state, so that the driver compiles the shader. The frame is then drawn over the square.
void Gpu::WarmUp(const DrawState& state) {
    const Pass pass{
        .surface = state.inScene ? Surface::Scene : Surface::Window, .foggy = state.inScene, .water = state.water};
    // Gives both pictures their size before UseProgram() binds them for reading. Render() selects
    // the actual target afterwards.
    if (state.water != WaterPictures::None)
        for (const Surface picture : {Surface::Mirrored, Surface::Sunken}) Select(picture);
    m_isWarmingUp = true;
    // Repeats the draw for each texture size. The textures are made by code, so they are destroyed
    // here after use.
    for (const Ref<Texture> picture : MakePicturesOf(state.picture)) {
        ShaderValues values;
        for (const ShaderTraits::Property& property : ShaderTraits::Of(state.shader).properties)
            if (property.kind == ShaderTraits::Property::Kind::Texture) values.SetTexture(property.id, picture);
        const Draw draw{.mesh = &Mesh::Quad(),
                        .range = Mesh::Quad().Whole(),
                        .material = &Material::Default(state.shader),
                        .kind = state.flat ? Draw::Kind::Canvas : Draw::Kind::Scene,
                        .overrides = &values};
        const Draw* const draws[] = {&draw};
        const DrawList::Batch batches[] = {draws};
        Render(pass, batches);
        if (picture) picture->Destroy();
    }
    m_isWarmingUp = false;
    if (state.inScene) ShowScene();
}

void Gpu::UploadPassValues(const Pass& pass) {
    // The waves repeat after this many seconds. The shader's time then restarts at 0, because a large float is not
    // exact.
    constexpr double wavePeriod = 1000;
    const RenderSettings& settings = Shared<RenderSettings>();
    // projection[3][3] is 0 in a perspective matrix and 1 in an orthographic one; the comparison
    // yields forward.w. The time wraps as well: 2500.5 seconds become 500.5.
    PassValues values{.viewProjection = pass.view.ViewProjection(),
                      .eye = {pass.view.position, std::fmod(Clock::Time(), wavePeriod)},
                      .forward = {pass.view.forward, pass.view.projection[3][3] == 0},
                      .ambient = ToVector(settings.ambient),
                      .fogColour = ToVector(settings.fogColour),
                      .fog = FogLine(settings, pass.foggy)};
    const auto lights = Light::Brightest();
    // The list ends at the first null. The remaining entries of `values` stay 0.
    for (std::size_t i = 0; i < lights.size() && lights[i]; ++i) {
        values.toLight[i] = {-lights[i]->GetObject().Forward(), 0};
        values.lightColour[i] = ToVector(lights[i]->GetColour() * lights[i]->Intensity());
    }
    // Also binds the buffer to the general GL_UNIFORM_BUFFER target, which the next call fills.
    glBindBufferBase(GL_UNIFORM_BUFFER, ShaderProgram::passBinding, m_passBuffer);
    // Requests new storage instead of overwriting the old, so the driver need not wait for earlier
    // draws that still read it.
    glBufferData(GL_UNIFORM_BUFFER, sizeof(values), &values, GL_STREAM_DRAW);
}

// Stores the instances of all batches one after another. Render() relies on this order when it
// counts firstInstance.
void Gpu::UploadInstances(std::span<const DrawList::Batch> batches) {
    m_instances.clear();
    for (const DrawList::Batch batch : batches) {
        for (const Draw* draw : batch) {
            // Matrices are stored by column, so the transposed one gives access to the rows. The
            // fourth row of an affine transformation is 0, 0, 0, 1 and needs no space.
            const Matrix rows = glm::transpose(draw->matrix);
            m_instances.push_back({{rows[0], rows[1], rows[2]}, draw->GetColour()});
        }
    }
    glBindBuffer(GL_ARRAY_BUFFER, m_instanceBuffer);
    glBufferData(GL_ARRAY_BUFFER, std::span(m_instances).size_bytes(), m_instances.data(), GL_STREAM_DRAW);
}

const ShaderProgram& Gpu::Program(ShaderProgram::Variant variant) {
    // The first argument is the key, the second goes to the program's constructor, which runs only
    // if the key is new. References to programs stay valid when the map grows.
    return m_programs.try_emplace(variant, variant).first->second;
}

void Gpu::UseProgram(const Draw& draw, WaterPictures water) {
    const Shader shader = draw.material->GetShader();
    const ShaderProgram::Variant variant{shader, IsTextured(draw),
                                         shader == Shader::Water ? water : WaterPictures::None};
    const ShaderProgram& program = Program(variant);
    program.Use(draw.overScreen);

    // Each input gets the value that the draw finds, or else the property's default. A negative
    // unit marks an input without a texture. A missing texture is replaced by the white one.
    for (const ShaderProgram::Input& input : program.Inputs()) {
        const ShaderValues::Entry* value = draw.FindValue(input.property->id);
        glUniform4fv(input.location, 1, &(value ? value->numbers : input.property->byDefault).x);
        if (input.textureUnit < 0) continue;
        Texture* texture = TextureFor(draw, input.property->id);
        m_copies.Select(texture ? *texture : Texture::White(), input.textureUnit);
    }
    // Only variants with water pictures read these two units.
    if (variant.water == WaterPictures::None) return;
    m_mirrored.ShowIn(ShaderProgram::mirroredUnit);
    m_sunken.ShowIn(ShaderProgram::sunkenUnit);
}

void Gpu::DrawInstances(const Draw& draw, std::size_t first, std::size_t count) {
    // The instance buffer must be bound after this and before the loop, because
    // glVertexAttribPointer() refers to the buffer bound at the time of the call.
    m_copies.Select(*draw.mesh);
    glBindBuffer(GL_ARRAY_BUFFER, m_instanceBuffer);
    // OpenGL ES 3.0 has no parameter for the first instance, so the attribute offsets select it.
    // With 64 bytes for an instance, attribute 1 of instance 3 starts at 3 * 64 + 16 = 208.
    for (unsigned i = 0; i < instanceAttributes; ++i)
        glVertexAttribPointer(ShaderProgram::firstInstanceAttribute + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                              Offset(first * sizeof(Instance) + i * sizeof(Vector4)));
    const IndexRange range = draw.range;
    // The range counts vertices in a mesh without indices, otherwise indices. The first index is
    // converted to bytes: 6 becomes 24.
    if (draw.mesh->Data().indices.empty()) glDrawArraysInstanced(GL_TRIANGLES, range.first, range.count, count);
    else
        glDrawElementsInstanced(GL_TRIANGLES, range.count, GL_UNSIGNED_INT, Offset(range.first * sizeof(GLuint)),
                                count);
    ++m_drawCalls;
    EngineCounters::CountDraw(range.count, count);
}

}
