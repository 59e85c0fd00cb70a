#pragma once
#include "core/payloads/PayloadJSON.h"

// The sections of GameData that the gatekeeper sends as JSON. A key that is missing leaves its value as it is.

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

// The prompt to fetch a newer version of the game.
struct GameData_UpdateDialog : Quovell::PayloadJSON {
    std::string GetIdentifier() const override { return "update_dialog"; }
    void UpdateData(const Quovell::IJsonObject* data) override;
    bool IsUpdateDialogEnabled() const;

    std::string storeVersion;

private:
    bool m_enabled = false;
    std::vector<std::string> m_excludedDevices;
};
