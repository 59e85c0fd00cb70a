#pragma once
#include <string>

namespace Quovell {

// The way to a store's own dialog for rating the game.
class AppRatingPlugin {
public:
    virtual ~AppRatingPlugin() = default;
    virtual void RequestReview() = 0;
};

// For a platform without such a dialog. It says why when it is made, and at every request.
class AppRatingPluginUnsupported final : public AppRatingPlugin {
public:
    AppRatingPluginUnsupported(std::string reason, bool warning);
    void RequestReview() override { Report(); }

private:
    void Report() const;

    std::string m_unsupportedReason;
    bool m_warning; // or else an error
};

namespace AppRating {

// Asks the player to rate the game, where the platform can.
void RequestReview();

}

}
