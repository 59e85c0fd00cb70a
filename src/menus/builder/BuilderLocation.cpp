#include "menus/builder/BuilderLocation.h"
#include "common/events/EventDispatch.h"
#include "menus/builder/BuilderPinManager.h"

REGISTER_TYPE(BuilderLocation);

void BuilderLocation::PreviewItem(Ref<BuilderStage> stage) {
    if (!stage) return;
    if (stage != m_previewBuildStage) EndPreview();
    m_previewBuildStage = stage;
    stage->SetBuildMaterial(BuilderPinManager::Instance()->PreviewMaterial(), /*isPreview=*/true);
    ShowCurrent(false);
    stage->SetBuildRootActive(true);
    EventDispatch::GenerateEvent("OnBuilderPreviewStarted");
}

void BuilderLocation::RemovePreviewItem() {
    EndPreview();
    ShowCurrent(true);
}

void BuilderLocation::EndPreview() {
    const Ref<BuilderStage> previewed = std::exchange(m_previewBuildStage, nullptr);
    if (!previewed) return;
    previewed->SetBuildRootActive(false);
    // While the scene is being unloaded, the manager may already be destroyed.
    if (const Ref<BuilderPinManager> manager = BuilderPinManager::Instance())
        previewed->SetBuildMaterial(manager->ZoneMaterial(), /*isPreview=*/false);
    EventDispatch::GenerateEvent("OnBuilderPreviewEnded");
}

void BuilderLocation::BuildItem(BuilderStage& stage) {
    Reset();
    m_currentBuildStage = stage;
    StartRoutine(stage.ActivateWithAnimation());
}

void BuilderLocation::BuildItemInstantly(BuilderStage& stage) {
    Reset();
    m_currentBuildStage = stage;
    ShowCurrent(true);
}

void BuilderLocation::ShowInitialObject() {
    if (m_initialBuildState) BuildItemInstantly(*m_initialBuildState);
}

void BuilderLocation::Reset() {
    EndPreview();
    ShowCurrent(false);
    m_currentBuildStage = nullptr;
}

void BuilderLocation::ShowCurrent(bool shown) {
    if (m_currentBuildStage) m_currentBuildStage->SetBuildRootActive(shown);
}
