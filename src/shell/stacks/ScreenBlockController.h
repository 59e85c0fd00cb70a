#pragma once
#include "core/systems/MonoSingleton.h"

// Swallows all touches with a canvas above everything, while the game asks for it. A dialog that is shown and the
// return of the focus lift the block. Lives in the interface scene.
class ScreenBlockController : public MonoSingleton<ScreenBlockController> {
public:
    // Blocks as long as it lives: a local of the routine that must not be disturbed.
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
    // For whoever waits for the network: after a moment the player sees that the game is waiting.
    class [[nodiscard]] WaitingBlock : Block {
    public:
        WaitingBlock() {
            if (NotNull()) Instance()->ShowThatItWaits();
        }
    };

    bool IsBlocked() const { return m_blockedFromGame || m_blockedForDebug; }
    void SetBlockingEnabled(bool blocked);
    void BlockForFiveSeconds() { BlockForXSeconds(5); }
    void BlockForXSeconds(int seconds) { StartRoutine(BlockForSeconds(seconds)); }
    Routine BlockForSeconds(int seconds);
    void Lift(); // also ends the timed blocks

protected:
    void OnStart() override;
    void OnFocus(bool gained) override;

private:
    void ShowThatItWaits();

    // Authored
    Ref<Object> m_screenBlockCanvas, m_waitingSign;
    bool m_blockedForDebug = false;

    bool m_blockedFromGame = false;
    Ref<Running> m_untilTheSign;

    DESCRIBE(ScreenBlockController, MonoSingleton<ScreenBlockController>, m_screenBlockCanvas, m_waitingSign,
             m_blockedForDebug, SetBlockingEnabled, BlockForFiveSeconds, BlockForXSeconds)
};
