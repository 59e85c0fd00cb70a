#pragma once
#include "app/stacks/MenuRoot.h"
#include "common/ui/motion/QVPop.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Text.h"

// Counts three seconds of real time, and resumes the run. The back key returns to the pause.
// Stand-in: code sets the numbers, where an animator should.
class MenuCountDownPanel : public MenuRoot {
public:
    bool OnBackButton() override;

protected:
    void AfterShow(const std::any& parameters) override;
    void BeforeHide() override;

private:
    static constexpr int maxCount = 3;

    void Restart();
    Routine CountDown();

    // Authored
    Ref<Text> m_number;
    Ref<QVPop> m_pop;
    Ref<SoundClip> m_countSound, m_goSound;

    Ref<Running> m_countDown;

    DESCRIBE(MenuCountDownPanel, MenuRoot, m_number, m_pop, m_countSound, m_goSound)
};
