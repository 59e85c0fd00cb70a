#include "run/collectables/cards/CharacterCardTrackLibrary.h"

REGISTER_TYPE(CharacterCardTrackLibrary);

void CharacterCardTrackLibrary::OnCreate() {
    MonoSingleton::OnCreate();
    if (IsInstance()) m_trackObjects.InitialiseTrackCardPrefabs(m_trackCards);
}
