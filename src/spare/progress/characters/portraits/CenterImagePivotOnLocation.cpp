/*
 * Aligns a character's image by the pivot of its sprite, and does so again whenever the image
 * reports that it was marked. OnEnable subscribes and then updates once itself, so the first
 * placement needs no event; OnDisable removes the same callback.
 */
#include "spare/progress/characters/portraits/CenterImagePivotOnLocation.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "progress/characters/Carousel.h"
#include <algorithm>

REGISTER_TYPE(CenterImagePivotOnLocation);

std::string& CenterImagePivotOnLocation::CharacterToUse() {
    struct Choice {
        std::string id;
    };
    return Shared<Choice>().id;
}

void CenterImagePivotOnLocation::OnEnable() {
    m_image = GetObject().Get<Image>();
    m_image->OnMarked().Add(Bind<&CenterImagePivotOnLocation::UpdatePivotAndPosition>(this));
    UpdatePivotAndPosition();
}

void CenterImagePivotOnLocation::OnDisable() {
    if (m_image) m_image->OnMarked().Remove(Bind<&CenterImagePivotOnLocation::UpdatePivotAndPosition>(this));
}

void CenterImagePivotOnLocation::UpdatePivotAndPosition() {
    const Ref<Sprite> sprite = m_image ? m_image->ShownSprite() : nullptr;
    if (!sprite) return;
    const std::string& id = Trimmed(CharacterToUse()).empty() ? Carousel::FrontCharacterID() : CharacterToUse();
    const auto own = std::ranges::find(m_characterOffsets, id, &CharacterPivotSettings::m_characterID);
    GetRectangle().SetPivot(sprite->Pivot());
    // The first entry with the character's ID counts. With a local offset of (10, 0) and an entry
    // of (0, 5) the position is (10, 5); without an entry it stays (10, 0).
    GetRectangle().SetAnchoredPosition(m_localOffset +
                                       (own == m_characterOffsets.end() ? Vector2() : own->m_additionalOffset));
}
