#include "menus/characters/ActiveCharacterView.h"
#include "common/events/EventDispatch.h"
#include "common/ui/buttons/QVButton.h"
#include "progress/characters/Carousel.h"

REGISTER_TYPE(ActiveCharacterView);
DOWNLOADABLE(ActiveCharacterView);

namespace {

// Keeps the portrait of the selected character loaded while no view shows it. Loading it again at each return to the
// main menu would take too long for one frame.
struct SelectedPortrait {
    CharacterFullImageLoader loader;
};

}

void ActiveCharacterView::OnEnable() {
    Refresh();
    EventDispatch::RegisterInterest("RefreshCarousel", this, &ActiveCharacterView::Refresh);
}

void ActiveCharacterView::OnDisable() {
    EventDispatch::UnregisterInterest("RefreshCarousel", this);
    m_visualContentLoader.Unload();
}

void ActiveCharacterView::Refresh() {
    if (!m_selectedCharacterRoot) return; // the content files define no place for a portrait
    VisualContentLoader::RequestedVisualData request;
    request.visualType = VisualContentLoader::VisualTypes::FullCharacterImage;
    request.characterID = Carousel::FrontCharacterID();
    Object& portrait = *m_visualContentLoader.PlaceVisual(*m_selectedCharacterRoot, request, /*showQuantity=*/true);
    Shared<SelectedPortrait>().loader.LoadSprite(request.characterID);

    const CharacterImageOffset* own = CharacterImageOffset::Find(m_characterOffsets, request.characterID);
    portrait.SetLocalScale((own ? Vector3(own->ScaleOverride, 0) : Vector3(1)) * CharacterScaleMultiplier);
    portrait.SetLocalPosition(own ? Vector3(own->UnlockedPositionOffset, 0) : Vector3(0));
    m_onSelectedCharacterChanged();
}

void ActiveCharacterView::SetCharacterOffsets(std::span<const CharacterImageOffset> offsets) {
    m_characterOffsets.assign(offsets.begin(), offsets.end());
    if (Active()) Refresh();
}

void ActiveCharacterView::SetButtonActive(bool isActive) {
    if (m_button) m_button->SetEnabled(isActive);
}
