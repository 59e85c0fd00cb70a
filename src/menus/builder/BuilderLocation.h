#pragma once
#include "menus/builder/BuilderStage.h"

// A place on a builder site. Shows one BuilderStage at a time: the initial state, what the player has built there last,
// or a preview. Raises "OnBuilderPreviewStarted" and "OnBuilderPreviewEnded".
class BuilderLocation : public Component {
public:
    Ref<BuilderStage> InitialBuildState() const { return m_initialBuildState; } // may be null
    Ref<BuilderStage> CurrentBuildStage() const { return m_currentBuildStage; } // null after Reset()
    bool IsPreviewing() const { return bool(m_previewBuildStage); }

    void PreviewItem(Ref<BuilderStage> stage);
    void RemovePreviewItem();
    // Shows the stage immediately, then plays its bounce animation.
    void BuildItem(BuilderStage& stage);
    void BuildItemInstantly(BuilderStage& stage);
    void ShowInitialObject();
    void Reset();

private:
    void EndPreview();
    void ShowCurrent(bool shown);

    Ref<BuilderStage> m_initialBuildState;

    Ref<BuilderStage> m_currentBuildStage, m_previewBuildStage;

    DESCRIBE(BuilderLocation, Component, m_initialBuildState)
};
