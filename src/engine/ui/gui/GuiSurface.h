#pragma once
#include "engine/base/Callback.h"
#include "engine/graphics/renderers/Drawable.h"

struct ImGuiContext;

namespace engine {

// Runs the immediate-mode GUI in each frame and draws the result. There is one for each World, on an object that
// outlives all scenes. It starts ImGui only when the GUI is first used.
class GuiSurface final : public Drawable {
public:
    static GuiSurface& Get();
    ~GuiSurface() override;

    void Add(Component& owner, Callback<void()> draw) { m_users.push_back({owner, draw}); }
    void Remove(Component& owner);

    bool IsShownBy(const Camera* camera) const override { return !camera; }
    void AddDraws(DrawList& list) override;

protected:
    void OnCreate() override;

private:
    struct User {
        Ref<Component> owner;
        Callback<void()> draw;
    };
    struct Part {
        Ref<Texture> texture;
        IndexRange range;
        Rect clip;
    };

    void RunPass();
    void StartLibrary();
    void MakeFont();
    void TakePicture();

    std::vector<User> m_users;

    ImGuiContext* m_context = nullptr;
    Ref<Texture> m_font; // destroyed with this component, like m_mesh
    Ref<Mesh> m_mesh;
    std::vector<Part> m_parts;

    DESCRIBE(GuiSurface, Drawable)
};

}
