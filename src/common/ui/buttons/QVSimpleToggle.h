#pragma once
#include "common/ui/buttons/QVButton.h"
#include "core/Engine.h"

// A button that can be switched on and off, and shows an object while it is on. Returns to its default state when it
// becomes inactive.
class QVSimpleToggle : public QVButton {
public:
    bool IsToggled() const { return m_isToggled; }
    void SetToggle(bool toggled);
    void OnToggle() { SetToggle(!m_isToggled); }
    void ResetToggle() { SetToggle(m_isOnByDefault); }

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    Ref<Object> m_toggledObject;
    bool m_isOnByDefault = false;

    bool m_isToggled = false;

    DESCRIBE(QVSimpleToggle, QVButton, m_toggledObject, m_isOnByDefault, IsToggled, SetToggle, OnToggle, ResetToggle)
};
