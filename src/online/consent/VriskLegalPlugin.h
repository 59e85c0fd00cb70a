#pragma once
#include "core/systems/MonoSingleton.h"
#include "online/consent/ComplianceManager.h"

// Gets the player's consent before the game may go on. Lives in the global scene.
// Stand-in: nobody is asked and no legal text is fetched; access is granted in the next frame.
class VriskLegalPlugin : public MonoSingleton<VriskLegalPlugin> {
public:
    static ComplianceManager& GetComplianceManager() { return Instance()->m_complianceManager; }
    static void OpenWebView(std::string_view address); // in the system's browser

protected:
    void OnStart() override;

private:
    void Event_RequireComplianceManagerAccess();

    ComplianceManager m_complianceManager;

    DESCRIBE(VriskLegalPlugin, MonoSingleton<VriskLegalPlugin>)
};
