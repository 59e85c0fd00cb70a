#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/LooseDraws.h"
#include "engine/graphics/gl/Gpu.h"
#include <memory>

namespace engine {

// Draws the frames that are drawn: camera after camera, then what lies over the screen. One for the world.
class Painter : public Tracked {
public:
    // Cameras and drawables see to this; the application does for a world that has neither.
    static void Start() { Shared<Painter>(); }
    Painter();

    LooseDraws& Loose() { return m_loose; }
    int DrawCalls() const { return m_gpu ? m_gpu->DrawCalls() : 0; } // of the last drawn frame
    void WarmUp(ShaderProgram::Variant variant) {
        if (m_gpu) m_gpu->Program(variant);
    }

private:
    void OnDrawing();
    void DrawFrame();
    void FindCameras();
    void DrawCamera(const Camera& camera, bool first, Gpu::Surface surface);
    Gpu::WaterPictures DrawWaterPictures(const Camera& camera, const View& view);
    void DrawOverlays(const Camera& camera, const Gpu::Pass& pass);
    void DrawOverScreen();
    void Gather(const View& view, const Camera* camera, LayerMask layers);
    void AddSky();

    std::unique_ptr<Gpu> m_gpu; // from the first drawn frame on
    DrawList m_list;
    LooseDraws m_loose;
    std::vector<Ref<Camera>> m_cameras;
    std::vector<Ref<CameraOverlay>> m_overlays;
    Ref<Mesh> m_skyBall;
};

}
