/*
 * Converts the text of native messages into leaderboard entries and images, using the holder for
 * the players and the image size.
 */
#include "spare/services/social/gamecenter/GameCenterLeaderboardListener.h"
#include "engine/graphics/assets/Texture.h"

namespace Quovell::GameCenter {

REGISTER_TYPE(GameCenterLeaderboardListener);

std::optional<LeaderboardEntry> GameCenterLeaderboardListener::Entry(Text text) const {
    return LeaderboardEntry::TryParseProperties(text, m_holder ? m_holder->Players() : nullptr);
}

std::optional<Ref<Texture>> GameCenterLeaderboardListener::LastImage(Text bytes) const {
    // Returns no image at all, rather than an image that is null.
    if (!m_holder) return {};
    // The message carries only the bytes. The size comes from the native implementation, which
    // knows that of the last loaded image only, so it must be read while this message is handled.
    return Image(m_holder->Native().GetLastImageLoadedWidth(), m_holder->Native().GetLastImageLoadedHeight(), bytes);
}

}
