#include "app/loading/RandomHint.h"
#include "app/loading/HintList.h"
#include "common/localisation/LocalisedStringProperties.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(RandomHint);

void RandomHint::OnEnable() {
    const auto hint = m_hintList->GetRandomHint();
    if (!hint) return QVOutput::LogError("RandomHint::OnEnable() No valid random hint could be found for {}", Name());
    if (m_image) m_image->SetSprite(hint->sprite);
    m_hintLabel->SetLocalisationIDAndUpdateText(hint->hint);
}
