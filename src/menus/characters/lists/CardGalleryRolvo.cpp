/*
 * Turns two lists of character ids into models for rows of cards, with a title before the locked
 * ones, and looks after the visible rows. SetItems first works out the column count, because the
 * models, the new view holders and CanShow all depend on it. BindHolder then fills the holders,
 * and OnUpdate runs the sheen timer and the upgrade check after a drag.
 */
#include "menus/characters/lists/CardGalleryRolvo.h"
#include "common/localisation/StringTable.h"
#include "menus/characters/lists/GalleryRowViewHolder.h"
#include "menus/characters/lists/GalleryTitleViewHolder.h"

REGISTER_TYPE(CardGalleryRolvo);

void CardGalleryRolvo::SetItems(std::span<const std::string> unlockedCharacters,
                                std::span<const std::string> lockedCharacters) {
    // Each column counts with its spacing: at a content width of 1000, cards 220 wide with a
    // spacing of 20 give 1000 / 240, so 4 columns.
    const int fitting = int(m_parameters.content->Width() / ColumnWidth());
    // At least one column is needed, or AddNewCharacterGroupModels would take no characters per
    // row and never finish.
    m_columnCount = std::max(std::min(fitting, m_parameters.MaxColumnCount), 1);

    Models models;
    AddNewCharacterGroupModels(unlockedCharacters, models);
    if (!lockedCharacters.empty()) {
        auto title = std::make_unique<TitleModel>();
        title->TitleText = StringTable::GetString("LABEL_CHARACTERS_LOCKED"_text);
        title->ShowDivider = true;
        models.push_back(std::move(title));
        AddNewCharacterGroupModels(lockedCharacters, models);
    }
    SetData(std::move(models));
    m_sheenTimer = 0;
}

void CardGalleryRolvo::AddNewCharacterGroupModels(std::span<const std::string> characters, Models& models) const {
    // Cuts full rows off the front until nothing is left: with 4 columns, 10 characters become
    // rows of 4, 4 and 2. An empty list adds no row.
    while (!characters.empty()) {
        const auto inRow = characters.first(std::min<std::size_t>(m_columnCount, characters.size()));
        auto row = std::make_unique<CharacterGroupModel>();
        row->StoredCharacters.assign(inRow.begin(), inRow.end());
        models.push_back(std::move(row));
        characters = characters.subspan(inRow.size());
    }
}

// A holder gets the column count of this moment and keeps it, which is why CanShow compares the
// two later.
std::unique_ptr<ItemViewHolder> CardGalleryRolvo::MakeHolder(int item) {
    if (Is<TitleModel>(item))
        return Make<GalleryTitleViewHolder>(*m_parameters.CardRowTitleModelPrefab,
                                            ColumnWidth() * float(m_columnCount));
    return Make<GalleryRowViewHolder>(*m_parameters.CardRowModelPrefab,
                                      GalleryRowViewHolder::Settings{m_columnCount, m_parameters.HorizontalItemSpacing,
                                                                     m_parameters.CardScaleMultiplier,
                                                                     Bind<&CardGalleryRolvo::OnCardSelected>(this)});
}

// Rejects a row that was made for another screen width, because it has the wrong number of columns.
bool CardGalleryRolvo::CanShow(const ItemViewHolder& holder, int item) const {
    const auto* row = dynamic_cast<const GalleryRowViewHolder*>(&holder);
    return CardRolvo::CanShow(holder, item) && (!row || row->ColumnCount() == m_columnCount);
}

// Asks for the second pass after the view is filled, because a title's height depends on the text
// it has just been given.
void CardGalleryRolvo::BindHolder(ItemViewHolder& holder) {
    CardRolvo::BindHolder(holder);
    ScheduleSecondPass();
}

float CardGalleryRolvo::SizeOnSecondPass(ItemViewHolder& holder) {
    Of(holder).UpdateSize();
    return holder.Root().Height();
}

// The cast skips the titles, which have no cards.
void CardGalleryRolvo::ForEachRow(void (GalleryRowViewHolder::*operation)()) {
    for (RolvoBaseViewHolder& holder : Visible())
        if (auto* row = dynamic_cast<GalleryRowViewHolder*>(&holder)) (row->*operation)();
}

void CardGalleryRolvo::OnUpdate() {
    CardRolvo::OnUpdate();
    // While the list is frozen, the sheen timer stands still and a pending upgrade check stays
    // pending.
    if (Frozen()) return;
    PerformSheening();
    CheckUpgradesOnIdle();
}

void CardGalleryRolvo::OnEndDrag(const PointerEvent&) {
    m_waitingForMovementEnd = true;
    m_sheenTimer = 0;
}

// Counts only the time without vertical movement. Scrolling pauses the timer rather than resetting
// it: with an interval of 6, resting for 4 seconds before a scroll leaves 2 to go. The end of a
// drag does reset it.
void CardGalleryRolvo::PerformSheening() {
    if (Velocity().y != 0) return;
    m_sheenTimer += DeltaTime();
    if (m_sheenTimer < m_parameters.SheenInterval) return;
    m_sheenTimer = 0;
    ForEachRow(&GalleryRowViewHolder::SheenUpgradeableCards);
}

// Runs once after each drag, as soon as the list has slowed down enough in either direction: with
// a tolerance of 10, a velocity of -12 still waits and -8 does not.
void CardGalleryRolvo::CheckUpgradesOnIdle() {
    if (!m_waitingForMovementEnd || std::abs(Velocity().y) > IdleVelocityTolerance) return;
    m_waitingForMovementEnd = false;
    ForEachRow(&GalleryRowViewHolder::RefreshUpgradeIcons);
}
