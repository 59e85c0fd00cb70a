#pragma once
#include "core/systems/MonoSingleton.h"

// Blocks all touches, for example while one page slides away and the next appears. A block also ends when a dialog is
// shown, or when the game gets the focus back, except while a run is being prepared.
class ScreenBlockController : public MonoSingleton<ScreenBlockController> {
public:
    // Blocks touches as long as the object exists. Use it as a local variable of a routine that must not be disturbed.
    class [[nodiscard]] Block {
    public:
        Block() { Set(true); }
        Block(const Block&) = delete;
        ~Block() { Set(false); }

    private:
        static void Set(bool blocked) {
            if (NotNull()) Instance()->SetBlockingEnabled(blocked);
        }
    };

    bool IsBlocked() const { return m_blockedFromGame || m_blockedForDebug; }
    void SetBlockingEnabled(bool blocked);
    void BlockForFiveSeconds() { BlockForXSeconds(5); }
    void BlockForXSeconds(int seconds) { StartRoutine(BlockForSeconds(seconds)); }
    Routine BlockForSeconds(int seconds);
    void Lift(); // allows touches again, even before the end of BlockForSeconds

protected:
    void OnStart() override;
    void OnFocus(bool gained) override;

private:
    Ref<Object> m_screenBlockCanvas;
    bool m_blockedForDebug = false;

    bool m_blockedFromGame = false;

    DESCRIBE(ScreenBlockController, MonoSingleton<ScreenBlockController>, m_screenBlockCanvas, m_blockedForDebug,
             SetBlockingEnabled, BlockForFiveSeconds, BlockForXSeconds)
};
