#pragma once
#include "menus/builder/BuilderStage.h"

// A place on a builder site. It shows one look at a time: the one it began with, that of the pin last built there, or a
// preview, which it announces with "OnBuilderPreviewStarted" and "OnBuilderPreviewEnded".
class BuilderLocation : public Component {
public:
    Ref<BuilderStage> InitialBuildState() const { return m_initialBuildState; } // may be none
    Ref<BuilderStage> CurrentBuildStage() const { return m_currentBuildStage; } // none after a reset
    bool IsPreviewing() const { return bool(m_previewBuildStage); }

    void PreviewItem(Ref<BuilderStage> stage);
    void RemovePreviewItem();
    // When it returns the stage is shown and its animals are there; only the bounce goes on.
    void BuildItem(BuilderStage& stage);
    void BuildItemInstantly(BuilderStage& stage);
    void ShowInitialObject();
    void Reset();

private:
    void EndPreview();
    void ShowCurrent(bool shown);

    Ref<BuilderStage> m_initialBuildState; // authored

    Ref<BuilderStage> m_currentBuildStage, m_previewBuildStage;

    DESCRIBE(BuilderLocation, Component, m_initialBuildState)
};
