#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;

// Loads the chosen character into the game scene, and raises "CharacterLoaded". Lives in the game scene.
// Stand-in: there is only Zolt, who stays once he is in; nothing is unlocked, and no content manager does the loading.
class CharacterState : public MonoSingleton<CharacterState> {
public:
    const std::string& ActiveCharacterID() const { return m_activeCharacterID; }

    void LoadCharacter(std::string characterID);
    void SetCurrentCharacter(std::string_view /*characterID*/) {}
    void BackgroundLoadCurrentCharacter() {}
    bool IsDone() const { return !m_loading; }
    bool IsDownloadRequired() const { return false; }
    float DownloadProgress() const { return 1; }
    const std::string& Error() const { return m_error; } // empty after a success

protected:
    void OnStart() override;

private:
    Routine Load(std::string characterID);
    static Result<> ConfigureCharacter();
    void Event_OnGameDataLoaded(const ActiveProperties&) {}

    std::string m_activeCharacterID, m_error;
    Ref<Running> m_loading;

    DESCRIBE(CharacterState, MonoSingleton<CharacterState>)
};
