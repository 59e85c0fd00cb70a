#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/gl/Gpu.h"
#include "engine/graphics/renderers/LooseDraws.h"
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
    // One in each drawn frame, since a driver takes its time for it.
    void WarmUp(std::span<const Gpu::DrawState> states) { m_toWarmUp.assign(states.begin(), states.end()); }
    // For a frame that has time: it may hand the graphics card a texture that comes later.
    void CopyAhead() { m_copiesAhead = true; }
    std::span<const std::string> ColdStates() const { return m_gpu->ColdStates(); }

private:
    void OnDrawing();
    void DrawFrame();
    void PrepareAhead();
    void FindCameras();
    void DrawCamera(const Camera& camera, bool first, Gpu::Surface surface);
    Gpu::WaterPictures DrawWaterPictures(const Camera& camera, const View& view);
    void DrawOverlays(const Camera& camera, const Gpu::Pass& pass);
    void DrawOverScreen();
    void Gather(const View& view, const Camera* camera, LayerMask layers);
    void AddSky();

    std::unique_ptr<Gpu> m_gpu; // from the first drawn frame on
    std::vector<Gpu::DrawState> m_toWarmUp;
    bool m_copiesAhead = false;
    DrawList m_list;
    LooseDraws m_loose;
    std::vector<Ref<Camera>> m_cameras;
    std::vector<Ref<CameraOverlay>> m_overlays;
    Ref<Mesh> m_skyBall;
};

}
