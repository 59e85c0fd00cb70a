#pragma once
#include "engine/text/Date.h"
#include "progress/liveevents/EventEffect.h"

struct StoreEntry;
namespace engine {
class Texture;
}

// An event effect that shows its event on a banner of the main menu. Implementations must also derive from EventEffect,
// so that the EventManager finds them.
class IEventBannerProvider {
public:
    virtual ~IEventBannerProvider() = default;
    virtual bool ShouldShowMainMenuEventBanner() const = 0;
    virtual void ShowDialogFromEventBanner() = 0;
    virtual Ref<Texture> GetBannerIcon() const = 0;
    virtual std::string GetTextTitle() const = 0;

    const std::string& GetParentEventUniqueID() const;
    const std::string& GetParentEventID() const;
    EventStatus GetParentEventStatus() const;
    DateTime GetParentEventStartTimeUTC() const;
    DateTime GetParentEventEndTimeUTC() const;
};

class IEventEffectNewsfeedArticle {
public:
    virtual ~IEventEffectNewsfeedArticle() = default;
    virtual Ref<Object> GenerateArticlePrefab() = 0; // creates a new object; may return null
    virtual int ArticleWeighting() const = 0; // articles with low values come first; a negative value hides the article
    virtual bool ArticleHasBeenRead() const = 0;
    virtual void SetArticleRead() = 0;

    std::string ArticleAnalyticsName() const; // event's start date and id, such as "2027-01-04 LANTERNS"
    bool ArticleInUse() const { return m_inUse; }
    void SetArticleInUse(bool used) { m_inUse = used; }

private:
    bool m_inUse = false;
};

// An event effect that sets a goal for the player.
class IEventEffectProgress {
public:
    virtual ~IEventEffectProgress() = default;
    virtual double Progress() const = 0;
    virtual double Total() const = 0;
    virtual std::string ProgressString() const = 0;
    virtual int CurrentSpringSectionProgress() const = 0;
    virtual double RaceSessionProgress() const = 0;
    virtual bool EffectActiveDuringLastRace() const = 0;
    virtual int Steps() const = 0; // number of runs that counted towards the goal

    float Share() const { return Total() > 0 ? float(Progress() / Total()) : 0; } // from 0 to 1, for a progress bar
};

// An event effect that adds an offer to the store.
class IEventEffectStoreEntry {
public:
    virtual ~IEventEffectStoreEntry() = default;
    virtual std::string StoreEntryIdentifier() const = 0;
    virtual void UpdateStoreEntry(StoreEntry& entry) const = 0;
};
