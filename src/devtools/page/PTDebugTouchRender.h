#pragma once
#include "core/Engine.h"
#include "engine/ui/Graphic.h"

// Draws a ring around every finger, above the whole game, while the debug page has switched it on. Development builds
// have one.
class PTDebugTouchRender : public Graphic {
public:
    PTDebugTouchRender() : Graphic(/*takesTouches=*/false) {}

    static bool IsActive() { return Renderer() && Renderer()->Enabled(); }
    static void SetActive(bool active) {
        if (Renderer()) Renderer()->SetEnabled(active);
    }

    float PreferredSize(Axis) override { return 0; }
    Ref<Texture> GetTexture() const override { return Texture::White(); }

protected:
    void OnCreate() override { Renderer() = this; }
    void OnUpdate() override { MarkForRebuild(); }
    void BuildVertices(UiVertices& vertices) override;

private:
    static Ref<PTDebugTouchRender>& Renderer() { return Shared<Ref<PTDebugTouchRender>>(); }

    DESCRIBE(PTDebugTouchRender, Graphic)
};
