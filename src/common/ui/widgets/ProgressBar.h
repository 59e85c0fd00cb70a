#pragma once
#include "core/Engine.h"
#include <string>

namespace engine {
class Image;
class Text;
}

// A bar that fills up. Can show a marker at the end of the filled part, and a text such as "3/10".
class ProgressBar : public Component {
public:
    void SetValues(float progressAmount, float totalAmount);

protected:
    void OnValuesWritten() override { SetValues(m_progressAmount, m_totalAmount); }
    virtual std::string ProgressText() const;

    float m_progressAmount = 0, m_totalAmount = 1; // a VriskPropertyBinding can also set these

private:
    void UpdateBarEndCap(float fill);

    Ref<Image> m_fillMask;
    Ref<Object> m_barEndCap;
    Ref<Text> m_progressText;

    DESCRIBE(ProgressBar, Component, m_fillMask, m_barEndCap, m_progressText, m_progressAmount, m_totalAmount)
};
