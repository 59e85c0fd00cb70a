#include "menus/builder/BuilderVariantButton.h"
#include "common/events/EventDispatch.h"
#include "engine/ui/Image.h"
#include "menus/builder/BuilderCommonData.h"
#include "menus/builder/BuilderPin.h"

REGISTER_TYPE(BuilderVariantButton);

void BuilderVariantButton::Init(Ref<BuilderPin> pin, int variantIndex) {
    m_builderPin = pin;
    m_variantIndex = variantIndex;
    m_image->SetSprite(pin->Variants()[variantIndex].buildPaneSprite);
    SetSelected(false);
}

void BuilderVariantButton::OnEnable() {
    EventDispatch::RegisterInterest("BuilderVariantSelected", this,
                                    &BuilderVariantButton::Event_BuilderVariantSelected);
}

void BuilderVariantButton::OnDisable() { EventDispatch::UnregisterInterest("BuilderVariantSelected", this); }

void BuilderVariantButton::SetSelected(bool selected) {
    m_selectedRoot->SetActive(selected);
    GetObject().SetLocalScale(Vector3(selected ? BuilderCommonData::SelectedVariantScale() : 1));
}

void BuilderVariantButton::Action_OnClicked() {
    m_builderPin->PreviewVariant(m_variantIndex);
    EventDispatch::GenerateEvent("BuilderVariantSelected", Ref(this));
}
