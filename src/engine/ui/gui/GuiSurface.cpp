#include "engine/ui/gui/GuiSurface.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <bit>
#include <imgui.h>

namespace engine {

REGISTER_TYPE(GuiSurface);

namespace {

constexpr float titleHeight = 20, titleFontSize = 14;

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
    m_parts.clear();
    std::erase_if(m_users, [](const User& user) { return !user.owner; });
    const auto isActive = [](const User& user) { return user.owner && user.owner->Active(); };
    if (std::ranges::none_of(m_users, isActive) || !Window::FrameIsDrawn()) return;
    if (!m_context) StartLibrary();

    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {Screen::Width() / m_scale, Screen::Height() / m_scale};
    io.DeltaTime = std::max(Clock::UnscaledFrameTime(), 0.001f);
    HandOverTouch();
    ImGui::NewFrame();
    for (std::size_t i = 0; i < m_users.size(); ++i) {
        try {
            if (const User user = m_users[i]; isActive(user)) user.draw();
        } catch (...) {
            LogCaught("the developer GUI");
        }
    }
    ImGui::Render();
    TakePicture();
}

void GuiSurface::StartLibrary() {
    m_context = ImGui::CreateContext();
    ImGui::SetCurrentContext(m_context);
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = io.LogFilename = nullptr;
    io.ConfigWindowsMoveFromTitleBarOnly = true;
    io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
    io.FontGlobalScale = titleFontSize / fontPixels;
    ImGui::GetStyle().FramePadding.y = (titleHeight - titleFontSize) / 2;
    ImGui::GetStyle().AntiAliasedLinesUseTex = false; // those lines hold only at a scale of 1

    ImFontConfig font;
    font.SizePixels = fontPixels;
    io.Fonts->AddFontDefault(&font);
    unsigned char* pixels = nullptr;
    int width = 0, height = 0;
    io.Fonts->GetTexDataAsAlpha8(&pixels, &width, &height);
    m_font = Texture::MakeCoverage(width, height);
    m_font->Write(0, 0, width, height, {pixels, std::size_t(width) * height});
    io.Fonts->SetTexID(m_font.Get());
    m_mesh = Asset::Make<Mesh>(Name());
}

void GuiSurface::HandOverTouch() {
    ImGuiIO& io = ImGui::GetIO();
    io.MouseDown[0] = false;
    io.MousePos = {-largestFloat, -largestFloat};
    for (const Touch& touch : Input::Touches()) {
        if (touch.finger != 0 || touch.phase == TouchPhase::Cancelled) continue;
        io.MouseDown[0] = !touch.IsOver();
        io.MousePos = {touch.position.x / m_scale, (Screen::Height() - touch.position.y) / m_scale};
    }
}

void GuiSurface::TakePicture() {
    const ImDrawData& data = *ImGui::GetDrawData();
    const Vector2 screen = Screen::Size();
    const auto onScreen = [&](float x, float y) { return Vector2(x * m_scale, screen.y - y * m_scale); };
    MeshData& mesh = m_mesh->Edit();
    mesh.Clear();
    for (const ImDrawList* list : std::span(data.CmdLists, data.CmdListsCount)) {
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
