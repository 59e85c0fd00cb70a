#pragma once
#include "core/payloads/PayloadJSON.h"

// Settings of the age gate, the dialog that asks for the player's age. A setting that is missing in the JSON keeps its
// value.
struct GameData_AgeGate : Quovell::PayloadJSON {
    std::string GetIdentifier() const override { return "age_gating"; }
    void UpdateData(const Quovell::IJsonObject* data) override;

    bool enabled = true;
    double cooldownMinutes = 120;
    bool gameCenterRestricted = true, googlePlayRestricted = true, pushNotificationsRestricted = true;
};

struct GameData_Debug : Quovell::PayloadJSON {
    std::string GetIdentifier() const override { return "debug"; }
    void UpdateData(const Quovell::IJsonObject* data) override;

    bool enabled = false;
};

// Settings for the prompt to install a newer version of the game.
struct GameData_UpdateDialog : Quovell::PayloadJSON {
    std::string GetIdentifier() const override { return "update_dialog"; }
    void UpdateData(const Quovell::IJsonObject* data) override;
    bool IsUpdateDialogEnabled() const;

    std::string storeVersion;

private:
    bool m_enabled = false;
    std::vector<std::string> m_excludedDevices;
};
