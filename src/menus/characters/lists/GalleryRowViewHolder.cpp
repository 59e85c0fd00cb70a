/*
 * Copies a template into one space per column and puts a pooled card into each. CollectViews must
 * run first, because it finds that template. The spaces are made at the first UpdateView and
 * survive UnloadView, so a reused row only needs new cards.
 */
#include "menus/characters/lists/GalleryRowViewHolder.h"
#include "engine/ui/layout/LineLayout.h"
#include "engine/ui/layout/SizeFitter.h"
#include "progress/characters/cards/CharacterCardFullSized.h"
#include "progress/characters/cards/CharacterCardUISystem.h"

void GalleryRowViewHolder::CollectViews() {
    m_layoutGroup = FindAt<Row>("");
    m_contentSizeFitter = FindAt<SizeFitter>("");
    m_templateSpace = FindAt<Rectangle>("Template Space");
    m_layoutGroup->SetSpacing(m_settings.horizontalSpacing);
}

void GalleryRowViewHolder::InitialiseSpaces() {
    for (int column = 0; column < m_settings.columnCount; ++column) {
        Object& space = m_templateSpace->GetObject().Copy(Root().GetObject());
        space.SetName(fmt::format("Card Space {}", column));
        // Shows the copy even if the template itself is kept inactive.
        space.SetActive(true);
        m_visualContentSpaces.push_back(space);
    }
}

// The height comes from the template space, so it is the same however many cards the row holds.
void GalleryRowViewHolder::UpdateSize() { Root().SetSize(Axis::Vertical, m_templateSpace->Height()); }

void GalleryRowViewHolder::EnableLayout(bool enabled) {
    m_layoutGroup->SetEnabled(enabled);
    m_contentSizeFitter->SetEnabled(enabled);
}

void GalleryRowViewHolder::UpdateView(const RolvoBaseModel& model) {
    const auto* row = TryCastModel<CharacterGroupModel>(model);
    if (!row) return;
    // Comes after the type check, so a model of the wrong type leaves the present cards in place.
    UnloadView();
    if (m_visualContentSpaces.empty()) InitialiseSpaces();
    const float scale = m_settings.cardScaleMultiplier;
    // The last row of a group can be short: with 2 characters and 4 spaces, the last 2 spaces stay
    // empty. Characters beyond the number of spaces are not shown.
    for (std::size_t column = 0; column < std::min(row->StoredCharacters.size(), m_visualContentSpaces.size());
         ++column) {
        const std::string& id = row->StoredCharacters[column];
        const auto card = CharacterCardUISystem::Instance()
                              .SpawnAndScaleCardToParent(*m_visualContentSpaces[column], id,
                                                         {CardType::LargeBasic, Characters::RarityOf(id)}, 0)
                              .As<CharacterCardFullSized>();
        // Leaves the space empty and keeps null out of m_loadedCards, so the methods that loop
        // over the cards need no check. An index in that list is therefore not always the column.
        if (!card) continue;
        card->SetInternalScale({scale, scale, 1});
        card->SetUpgradeIconAllowed(true, /*performCheckAndRefresh=*/true);
        card->AddButtonClickCallback(m_settings.onCardSelected);
        m_loadedCards.push_back(card);
    }
}

void GalleryRowViewHolder::UnloadView() {
    for (Ref<CharacterCardFullSized>& card : m_loadedCards) CharacterCardUISystem::GiveBack(card);
    // Without this, the next UnloadView would give the same entries back again.
    m_loadedCards.clear();
}

// The cards must leave first, because they were spawned into the spaces that are destroyed here.
// The emptied list then makes the next UpdateView build new spaces.
void GalleryRowViewHolder::UnloadVisuals() {
    UnloadView();
    for (const Ref<Object>& space : m_visualContentSpaces) space->Destroy();
    m_visualContentSpaces.clear();
}

void GalleryRowViewHolder::SheenUpgradeableCards() {
    for (const Ref<CharacterCardFullSized>& card : m_loadedCards)
        if (card->IsShowingUpgradeState()) card->TriggerSheen();
}

// Repeats the check on cards that are already loaded, since their upgrade state may have changed
// after UpdateView.
void GalleryRowViewHolder::RefreshUpgradeIcons() {
    for (const Ref<CharacterCardFullSized>& card : m_loadedCards)
        card->SetUpgradeIconAllowed(true, /*performCheckAndRefresh=*/true);
}
