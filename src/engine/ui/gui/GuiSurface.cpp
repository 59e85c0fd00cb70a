#include "engine/ui/gui/GuiSurface.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/scene/World.h"
#include "engine/ui/gui/GuiPass.h"
#include "engine/ui/text/Font.h"
#include "engine/ui/text/FontFile.h"
#include <algorithm>
#include <bit>
#include <hb.h>

namespace engine {

REGISTER_TYPE(GuiSurface);

namespace {

constexpr float libraryFontSize = 16;
// The font size of the glyphs in the texture. It is slightly larger than most texts, because glyphs look better when
// they shrink than when they grow.
constexpr float glyphUnits = 22;

void SetLook(ImGuiStyle& style) {
    using namespace Gui::Palette;
    style.WindowPadding = {10, 10};
    style.ItemSpacing = {Gui::spacing, Gui::spacing};
    style.WindowRounding = 10;
    style.PopupRounding = style.ScrollbarRounding = 7;
    style.ScrollbarSize = 10;
    style.DisabledAlpha = 0.4f;
    style.AntiAliasedLinesUseTex = false; // ImGui's textured lines are made for a GUI that is not scaled
    const std::pair<ImGuiCol, Colour> colours[] = {{ImGuiCol_WindowBg, ground},
                                                   {ImGuiCol_PopupBg, raised},
                                                   {ImGuiCol_Border, accent},
                                                   {ImGuiCol_TitleBg, raised},
                                                   {ImGuiCol_TitleBgActive, raised},
                                                   {ImGuiCol_ScrollbarBg, Colours::clear},
                                                   {ImGuiCol_ScrollbarGrab, control},
                                                   {ImGuiCol_ScrollbarGrabHovered, accent},
                                                   {ImGuiCol_ScrollbarGrabActive, accent}};
    for (const auto& [role, colour] : colours) style.Colors[role] = ToIm(colour);
}

// Returns the bytes of the game's font file for Latin letters. They stay valid as long as the World exists. Returns an
// empty span if the game has no font.
std::span<char> GameFace() {
    const Ref<Font> font = Font::Default();
    const FontFile* file = font ? font->SourceOf('a').file : nullptr;
    if (!file) return {};
    hb_blob_t* blob = hb_face_reference_blob(hb_font_get_face(file->ShapingFont()));
    unsigned length = 0;
    const char* bytes = hb_blob_get_data(blob, &length);
    hb_blob_destroy(blob);
    return {const_cast<char*>(bytes), length};
}

void HandOverInput(ImGuiIO& io) {
    const auto inUnits = [](Vector2 point) {
        return ToIm(Vector2(point.x, Screen::Height() - point.y) / Gui::Scale());
    };
    const Input::Wheel wheel = Input::TurnedWheel();
    io.MouseDown[0] = false;
    io.MouseWheel = wheel.notches.y;
    io.MousePos = wheel.notches.y != 0 ? inUnits(wheel.position) : ImVec2(-largestFloat, -largestFloat);
    for (const Touch& touch : Input::Touches()) {
        if (touch.finger != 0 || touch.phase == TouchPhase::Cancelled) continue;
        io.MouseDown[0] = !touch.IsOver();
        io.MousePos = inUnits(touch.position);
    }
}

}

GuiSurface& GuiSurface::Get() {
    Ref<GuiSurface>& surface = Shared<Ref<GuiSurface>>();
    if (!surface) surface = Scene::Lasting().MakeRoot("Developer GUI").Add<GuiSurface>();
    return *surface;
}

GuiSurface::~GuiSurface() {
    if (m_context) ImGui::DestroyContext(m_context);
    if (m_font) m_font->Destroy();
    if (m_mesh) m_mesh->Destroy();
}

void GuiSurface::Remove(Component& owner) {
    for (User& user : m_users)
        if (user.owner == &owner) user.owner = nullptr;
}

void GuiSurface::AddDraws(DrawList& list) {
    for (const Part& part : m_parts)
        list.Add({.mesh = m_mesh.Get(),
                  .range = part.range,
                  .material = &Material::Default(Shader::Interface),
                  .kind = Draw::Kind::Canvas,
                  .sorting = {std::numeric_limits<int>::max()},
                  .texture = part.texture.Get(),
                  .clip = part.clip,
                  .twoSided = true});
}

void GuiSurface::OnCreate() { World::During(Stage::Effects, Bind<&GuiSurface::RunPass>(this)); }

void GuiSurface::RunPass() {
    GuiPass& pass = Shared<GuiPass>();
    m_parts.clear();
    pass.controls.clear();
    pass.panels.clear();
    std::erase_if(m_users, [](const User& user) { return !user.owner; });
    const auto isActive = [](const User& user) { return user.owner && user.owner->Active(); };
    if (std::ranges::none_of(m_users, isActive)) return;
    if (!m_context) StartLibrary();

    pass.scale = pass.Scale();
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = ToIm(Gui::ScreenSize());
    io.DeltaTime = std::max(Clock::UnscaledFrameTime(), 0.001f);
    HandOverInput(io);
    ImGui::NewFrame();
    for (std::size_t i = 0; i < m_users.size(); ++i) {
        try {
            if (const User user = m_users[i]; isActive(user)) user.draw();
        } catch (...) {
            LogCaught("the developer GUI");
        }
        pass.skin = nullptr;
        pass.tints = {};
    }
    ImGui::Render();
    pass.NotePanels();
    if (Window::FrameIsDrawn()) TakePicture();
    pass.scale.reset();
}

void GuiSurface::StartLibrary() {
    m_context = ImGui::CreateContext();
    ImGui::SetCurrentContext(m_context);
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = io.LogFilename = nullptr;
    io.ConfigWindowsMoveFromTitleBarOnly = true;
    io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
    SetLook(ImGui::GetStyle());
    MakeFont();
    m_mesh = Asset::Make<Mesh>(Name());
}

void GuiSurface::MakeFont() {
    static constexpr ImWchar latinAndPunctuation[] = {0x20, 0x17F, 0x2010, 0x2027, 0};
    const float fontPixels =
        std::clamp(std::round(glyphUnits * Gui::Scale() * Window::Width() / Screen::Width()), 16.0f, 64.0f);
    ImGui::GetIO().FontGlobalScale = libraryFontSize / fontPixels;
    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    ImFontConfig config;
    config.SizePixels = fontPixels;
    config.OversampleH = config.OversampleV = 2;
    config.FontDataOwnedByAtlas = GameFace().empty();
    if (const std::span<char> face = GameFace(); face.empty()) atlas.AddFontDefault(&config);
    else atlas.AddFontFromMemoryTTF(face.data(), int(face.size()), fontPixels, &config, latinAndPunctuation);

    unsigned char* pixels = nullptr;
    int width = 0, height = 0;
    atlas.TexGlyphPadding = 2;
    atlas.GetTexDataAsAlpha8(&pixels, &width, &height);
    m_font = Texture::MakeCoverage(width, height);
    m_font->Write(0, 0, width, height, {pixels, std::size_t(width) * height});
    atlas.SetTexID(m_font.Get());
}

void GuiSurface::TakePicture() {
    const ImDrawData& data = *ImGui::GetDrawData();
    const Vector2 screen = Screen::Size();
    const float scale = Gui::Scale();
    const auto onScreen = [&](float x, float y) { return Vector2(x * scale, screen.y - y * scale); };
    MeshData& mesh = m_mesh->Edit();
    mesh.Clear();
    for (int number = 0; number < data.CmdListsCount; ++number) {
        const ImDrawList* list = data.CmdLists[number];
        const std::uint32_t firstVertex = mesh.vertices.size();
        for (const ImDrawVert& vertex : list->VtxBuffer)
            mesh.vertices.push_back({.position = {onScreen(vertex.pos.x, vertex.pos.y), 0},
                                     .uv = {vertex.uv.x, vertex.uv.y},
                                     .colour = std::bit_cast<Colour32>(vertex.col)});
        for (const ImDrawCmd& command : list->CmdBuffer) {
            const ImVec4& clip = command.ClipRect;
            m_parts.push_back({static_cast<Texture*>(command.GetTexID()),
                               {std::uint32_t(mesh.indices.size()), command.ElemCount},
                               Rect::FromMinMax(onScreen(clip.x, clip.w) / screen, onScreen(clip.z, clip.y) / screen)});
            for (const ImDrawIdx index : std::span(list->IdxBuffer.Data + command.IdxOffset, command.ElemCount))
                mesh.indices.push_back(firstVertex + command.VtxOffset + index);
        }
    }
}

}
