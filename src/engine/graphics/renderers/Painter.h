#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/gl/Gpu.h"
#include "engine/graphics/renderers/LooseDraws.h"
#include <memory>

namespace engine {

// Draws the frames: first what each camera shows, then everything that needs no camera, such as the developer screens.
// There is one Painter for each World.
class Painter : public Tracked {
public:
    // Creates the Painter, if there is none. Cameras and drawables call this themselves. The application calls it too,
    // because a world may have no cameras and no drawables.
    static void Start() { Shared<Painter>(); }
    Painter();

    LooseDraws& Loose() { return m_loose; }
    int DrawCalls() const { return m_gpu ? m_gpu->DrawCalls() : 0; } // in the last drawn frame
    // Draws these states once in advance, so that the driver compiles their shaders: one state per frame, as this takes
    // time.
    void WarmUp(std::span<const Gpu::DrawState> states) { m_toWarmUp.assign(states.begin(), states.end()); }
    // Allows the Painter to copy one more texture to the graphics card in this frame. Call it when the frame has time
    // to spare.
    void CopyAhead() { m_copiesAhead = true; }
    std::span<const std::string> ColdStates() const { return m_gpu->ColdStates(); }

private:
    void OnDrawing();
    void DrawFrame();
    void PrepareAhead();
    void FindCameras();
    static bool FillsScreen(const Camera& camera);
    void DrawCamera(const Camera& camera, bool first, Gpu::Surface surface);
    Gpu::WaterPictures DrawWaterPictures(const Camera& camera, const View& view);
    void DrawOverlays(const Camera& camera, const Gpu::Pass& pass);
    void DrawOverScreen();
    void Gather(const View& view, const Camera* camera, LayerMask layers);
    void AddSky();

    std::unique_ptr<Gpu> m_gpu; // null until the first frame is drawn
    std::vector<Gpu::DrawState> m_toWarmUp;
    bool m_copiesAhead = false;
    DrawList m_list;
    LooseDraws m_loose;
    std::vector<Ref<Camera>> m_cameras;
    std::vector<Ref<CameraOverlay>> m_overlays;
    Ref<Mesh> m_skyBall;
};

}
