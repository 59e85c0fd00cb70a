#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"
#include "engine/ui/Graphic.h"

// Draws a ring around each finger on the screen, above everything else. The debug page switches this on and off. Only
// exists in development builds.
class PTDebugTouchRender : public Graphic, public HasInstance<PTDebugTouchRender> {
public:
    PTDebugTouchRender() : Graphic(/*takesTouches=*/false) {}

    static bool IsActive() { return s_instance && s_instance->Enabled(); }
    static void SetActive(bool active) {
        if (s_instance) s_instance->SetEnabled(active);
    }

    float PreferredSize(Axis) override { return 0; }
    Ref<Texture> GetTexture() const override { return Texture::White(); }

protected:
    void OnCreate() override { s_instance = this; }
    void OnUpdate() override { MarkForRebuild(); }
    void BuildVertices(UiVertices& vertices) override;

private:
    DESCRIBE(PTDebugTouchRender, Graphic)
};
