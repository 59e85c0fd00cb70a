#include "menus/builder/BuilderStage.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "menus/builder/BuilderCommonData.h"
#include "menus/builder/BuilderLocation.h"

REGISTER_TYPE(BuilderStage);

Ref<BuilderLocation> BuilderStage::GetBuilderLocation() const { return GetObject().FindAbove<BuilderLocation>(); }

void BuilderStage::SetBuildMaterial(Ref<Material> material, bool isPreview) {
    for (const Ref<MeshRenderer>& model : m_buildRoot->FindAllBelow<MeshRenderer>(Include::Inactive)) {
        if (!model->GetMesh() || (m_life && model->GetObject().IsBelow(*m_life))) continue;
        for (int slot = 0; slot < model->GetMesh()->SubMeshCount(); ++slot) model->SetMaterial(material, slot);
    }
    if (m_life) m_life->SetActive(!isPreview);
}

Routine BuilderStage::ActivateWithAnimation() {
    SetBuildRootActive(true);
    co_await ScaleTransitionAsync(m_buildRoot, /*playForwards=*/true);
}

Routine BuilderStage::ScaleTransitionAsync(Ref<Object> object, bool playForwards) {
    const Curve curve = BuilderCommonData::BounceAnimCurve();
    const float duration = curve.EndTime();
    for (float timer = 0; timer < duration;) {
        timer += Clock::FrameTime() * BuilderCommonData::BounceSpeed();
        object->SetLocalScale(Vector3(curve.Evaluate(playForwards ? timer : duration - timer)));
        co_await NextFrame();
    }
    object->SetLocalScale(Vector3(curve.Evaluate(duration)));
}
