#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Material.h"

namespace Quovell {

// How one curve is drawn.
struct SingleSplineRenderQualitySettings {
    int m_renderQuality = 8; // lines for a segment; at 0 it is not drawn
    float m_lineThickness = 1;
    bool m_displaySplineControlCage = false;
    float m_normalLength = 1, m_normalThickness = 1;
    int m_normalsPerKnot = 2;
    Colour m_normalColour{0, 1, 1}, m_displayColour{1, 235 / 255.0f, 4 / 255.0f};

    DESCRIBE(SingleSplineRenderQualitySettings, void, m_renderQuality, m_lineThickness, m_displaySplineControlCage,
             m_normalLength, m_normalThickness, m_normalsPerKnot, m_normalColour, m_displayColour)
};

// How splines are drawn up to some distance from the camera.
struct SplineRenderQualitySetting {
    float SplineDrawDistance() const { return float(m_splineDrawDistance) * m_splineDrawDistance; } // squared

    bool m_isSelected = false;
    int m_splineDrawDistance = 1000;
    bool m_displayKnotHandles = false;
    Colour m_knotHeadColour{1, 1, 1}, m_knotTailColour{0.5f, 0.5f, 0.5f};
    float m_knotSize = 2;
    bool m_renderBoundingBoxes = false;
    SingleSplineRenderQualitySettings m_centreSpline;

    DESCRIBE(SplineRenderQualitySetting, void, m_isSelected, m_splineDrawDistance, m_displayKnotHandles,
             m_knotHeadColour, m_knotTailColour, m_knotSize, m_renderBoundingBoxes, m_centreSpline)
};

struct RibbonRenderQualitySetting : SplineRenderQualitySetting {
    bool m_showLinesAtKnots = true;
    SingleSplineRenderQualitySettings m_leftSplineQuality, m_rightSplineQuality;

    DESCRIBE(RibbonRenderQualitySetting, SplineRenderQualitySetting, m_showLinesAtKnots, m_leftSplineQuality,
             m_rightSplineQuality)
};

// How splines or ribbons are shown to their authors. These assets lie in content/resources.
class SurfaceEditorDefinition : public Asset {
public:
    Ref<Material> VisualisationMaterial() const { return m_visualisationMaterial; }
    int GeneratedMeshQuality() const { return m_generatedMeshQuality; } // steps for a segment
    bool RenderWithDepthTest() const { return m_renderWithDepthTest; }  // else nothing hides its lines

    // Whether it lies before the camera.
    static bool IsVisible(Vector3 cameraPosition, Vector3 cameraForward, Vector3 point);
    // Around the near face, then around the far one.
    static std::array<Vector3, 8> GetBoundsCorners(const Bounds& box);
    static bool HasVisibleCorners(const Bounds& box, Vector3 cameraPosition, Vector3 cameraForward);
    // Squared, from the main camera; -1 for what is behind it, the largest float without one.
    static float GetDistanceFromCamera(Vector3 point);
    static float GetDistanceFromCamera(const Bounds& box);

protected:
    // Any other goes before the one whose name has "Default" in it. Without any, one is made.
    static Asset& ChooseDefault(const Type& type);

    bool m_disableRendering = false, m_renderWithDepthTest = false;
    Ref<Material> m_visualisationMaterial;
    int m_generatedMeshQuality = 1;

    DESCRIBE(SurfaceEditorDefinition, Asset, m_disableRendering, m_renderWithDepthTest, m_visualisationMaterial,
             m_generatedMeshQuality)
};

template <class Definition, class Band> class BandedEditorDefinition : public SurfaceEditorDefinition {
public:
    static Definition& Default() {
        Ref<Definition>& chosen = Shared<Chosen>().definition;
        if (!chosen) chosen = static_cast<Definition&>(ChooseDefault(Definition::s_type));
        return *chosen;
    }

    // The nearest band that reaches beyond this squared distance; none if there is no such.
    const Band* GetRenderQualitySetting(bool isSelected, float distanceFromCamera) {
        if (m_renderQualitySettings.empty()) m_renderQualitySettings.emplace_back();
        const Band* best = nullptr;
        for (const Band& band : m_renderQualitySettings) {
            if (band.m_isSelected != isSelected || band.SplineDrawDistance() <= distanceFromCamera) continue;
            if (!best || band.SplineDrawDistance() < best->SplineDrawDistance()) best = &band;
        }
        return best;
    }

    // The band by which a point or a box is drawn; none if it is not drawn.
    static const Band* ShouldRender(const auto& pointOrBox, bool isSelected) {
        const float distance = GetDistanceFromCamera(pointOrBox);
        if (Default().m_disableRendering || distance < 0) return nullptr;
        const Band* band = Default().GetRenderQualitySetting(isSelected, distance);
        return band && band->m_centreSpline.m_renderQuality != 0 ? band : nullptr;
    }
    static const Band* ShouldRender(const Bounds& box, bool isSelected, const Matrix& localToWorld) {
        return ShouldRender(Bounds{TransformPoint(localToWorld, box.centre), box.extents}, isSelected);
    }

protected:
    std::vector<Band> m_renderQualitySettings;

private:
    struct Chosen {
        Ref<Definition> definition;
    };
};

class SplineEditorDefinition : public BandedEditorDefinition<SplineEditorDefinition, SplineRenderQualitySetting> {
public:
    float GeneratedMeshWidth() const { return m_generatedMeshWidth; } // to either side

private:
    float m_generatedMeshWidth = 0.1f;

    DESCRIBE(SplineEditorDefinition, SurfaceEditorDefinition, m_generatedMeshWidth, m_renderQualitySettings)
};

class RibbonEditorDefinition : public BandedEditorDefinition<RibbonEditorDefinition, RibbonRenderQualitySetting> {
public:
    // Whether the searches draw their steps.
    bool DisplayAdjacentBlockKnotPositionCalculation() const { return m_displayAdjacentBlockKnotPositionCalculation; }
    bool DisplayNearestBlockKnotPositionCalculation() const { return m_displayNearestBlockKnotPositionCalculation; }

private:
    bool m_displayAdjacentBlockKnotPositionCalculation = false, m_displayNearestBlockKnotPositionCalculation = false;

    DESCRIBE(RibbonEditorDefinition, SurfaceEditorDefinition, m_displayAdjacentBlockKnotPositionCalculation,
             m_displayNearestBlockKnotPositionCalculation, m_renderQualitySettings)
};

}
