#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Material.h"
#include "engine/ui/gui/Gui.h"

namespace Quovell {

struct SingleSplineRenderQualitySettings {
    int m_renderQuality = 8; // number of lines per segment; 0 draws nothing
    float m_lineThickness = 1;
    bool m_displaySplineControlCage = false;
    float m_normalLength = 1, m_normalThickness = 1;
    int m_normalsPerKnot = 2;
    Colour m_normalColour{0, 1, 1}, m_displayColour{1, 235 / 255.0f, 4 / 255.0f};

    DESCRIBE(SingleSplineRenderQualitySettings, void, m_renderQuality, m_lineThickness, m_displaySplineControlCage,
             m_normalLength, m_normalThickness, m_normalsPerKnot, m_normalColour, m_displayColour)
};

// Settings for drawing splines whose distance from the camera is less than m_splineDrawDistance.
struct SplineRenderQualitySetting {
    float SplineDrawDistance() const { return float(m_splineDrawDistance) * m_splineDrawDistance; }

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

// Settings for tools that draw and edit splines or ribbons. These assets are in content/resources.
class SurfaceEditorDefinition : public Asset {
public:
    static Gui::Style ButtonStyle() { return Gui::Skin().button; }
    static Gui::Style LabelStyle() { return ColouredLabel({0.5f, 0.5f, 0.5f}); }
    static Gui::Style LabelWarningStyle() { return ColouredLabel({1, 235 / 255.0f, 4 / 255.0f}); }

    float AutoLengthUpdateInterval() const { return m_autoLengthUpdateInterval; } // in seconds
    const std::string& GeneratedMeshesLocation() const { return m_generatedMeshesLocation; }
    float GeneratedMeshesSaveDelaySeconds() const { return m_generatedMeshesSaveDelaySeconds; }
    Ref<Material> VisualisationMaterial() const { return m_visualisationMaterial; }
    int GeneratedMeshQuality() const { return m_generatedMeshQuality; } // number of mesh pieces between two knots
    bool RenderWithDepthTest() const { return m_renderWithDepthTest; }  // if false, other objects never hide the lines

    // True if the point is in front of the camera.
    static bool IsVisible(Vector3 cameraPosition, Vector3 cameraForward, Vector3 point);
    // Returns the four corners with the lower z, then the four with the higher z.
    static std::array<Vector3, 8> GetBoundsCorners(const Bounds& box);
    static bool HasVisibleCorners(const Bounds& box, Vector3 cameraPosition, Vector3 cameraForward);
    // Returns the squared distance from the main camera, or -1 if the point is behind the camera. Without a main
    // camera, returns the largest float.
    static float GetDistanceFromCamera(Vector3 point);
    static float GetDistanceFromCamera(const Bounds& box);

protected:
    // Returns an asset of this type, or a new asset if there is none. Prefers assets without "Default" in their names.
    static Asset& ChooseDefault(const Type& type);

    float m_autoLengthUpdateInterval = 0.5f;
    bool m_disableRendering = false, m_renderWithDepthTest = false;
    Ref<Material> m_visualisationMaterial;
    int m_generatedMeshQuality = 1;
    std::string m_generatedMeshesLocation;
    float m_generatedMeshesSaveDelaySeconds = 1;

private:
    static Gui::Style ColouredLabel(Colour colour) {
        Gui::Style style = Gui::Skin().label;
        style.colour = colour;
        return style;
    }

    DESCRIBE(SurfaceEditorDefinition, Asset, m_autoLengthUpdateInterval, m_disableRendering, m_renderWithDepthTest,
             m_visualisationMaterial, m_generatedMeshQuality, m_generatedMeshesLocation,
             m_generatedMeshesSaveDelaySeconds)
};

template <class Definition, class Band> class BandedEditorDefinition : public SurfaceEditorDefinition {
public:
    static Definition& Default() {
        Ref<Definition>& chosen = Shared<Chosen>().definition;
        if (!chosen) chosen = static_cast<Definition&>(ChooseDefault(Definition::s_type));
        return *chosen;
    }

    // Returns the Band with the smallest draw distance that is larger than `distanceFromCamera`, or null if there is
    // none. Both distances are squared.
    const Band* GetRenderQualitySetting(bool isSelected, float distanceFromCamera) {
        if (m_renderQualitySettings.empty()) m_renderQualitySettings.emplace_back();
        const Band* best = nullptr;
        for (const Band& band : m_renderQualitySettings) {
            if (band.m_isSelected != isSelected || band.SplineDrawDistance() <= distanceFromCamera) continue;
            if (!best || band.SplineDrawDistance() < best->SplineDrawDistance()) best = &band;
        }
        return best;
    }

    // Returns the settings for drawing a point or a box, or null if it is not to be drawn.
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
    float GeneratedMeshWidth() const { return m_generatedMeshWidth; } // on each side of the spline
    bool SnapToMesh() const { return m_snapToMesh; }                  // moved knots snap to near meshes
    float MeshSnapDistance() const { return m_meshSnapDistance; }

private:
    float m_generatedMeshWidth = 0.1f;
    bool m_snapToMesh = true;
    float m_meshSnapDistance = 5;

    DESCRIBE(SplineEditorDefinition, SurfaceEditorDefinition, m_generatedMeshWidth, m_snapToMesh, m_meshSnapDistance,
             m_renderQualitySettings)
};

class RibbonEditorDefinition : public BandedEditorDefinition<RibbonEditorDefinition, RibbonRenderQualitySetting> {
public:
    // If true, FindAdjacentBlockKnotPosition draws its steps as lines.
    bool DisplayAdjacentBlockKnotPositionCalculation() const { return m_displayAdjacentBlockKnotPositionCalculation; }
    // If true, FindNearestBlockKnotPosition draws its steps as lines.
    bool DisplayNearestBlockKnotPositionCalculation() const { return m_displayNearestBlockKnotPositionCalculation; }

private:
    bool m_displayAdjacentBlockKnotPositionCalculation = false, m_displayNearestBlockKnotPositionCalculation = false;

    DESCRIBE(RibbonEditorDefinition, SurfaceEditorDefinition, m_displayAdjacentBlockKnotPositionCalculation,
             m_displayNearestBlockKnotPositionCalculation, m_renderQualitySettings)
};

}
