#pragma once
#include <string>

namespace Quovell {

// Opens the app store's own dialog for rating the game.
class AppRatingPlugin {
public:
    virtual ~AppRatingPlugin() = default;
    virtual void RequestReview() = 0;
};

// Used on platforms without a rating dialog. Only logs that rating is not supported.
class AppRatingPluginUnsupported final : public AppRatingPlugin {
public:
    AppRatingPluginUnsupported(std::string reason, bool warning);
    void RequestReview() override { Report(); }

private:
    void Report() const;

    std::string m_unsupportedReason;
    bool m_warning; // if true, Report() logs a warning, otherwise an error
};

namespace AppRating {

// Asks the player to rate the game, if the platform supports this.
void RequestReview();

}

}
