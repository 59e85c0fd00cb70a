#pragma once
#include "engine/text/Date.h"
#include "progress/liveevents/EventEffect.h"

struct StoreEntry;
namespace engine {
class Texture;
}

// What effects of several kinds can do, for those who ask the EventManager without knowing the kinds. Whatever has one
// of these is an EventEffect.

// Shows its event on a banner of the main menu.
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

// Writes an article of the newsfeed.
class IEventEffectNewsfeedArticle {
public:
    virtual ~IEventEffectNewsfeedArticle() = default;
    virtual Ref<Object> GenerateArticlePrefab() = 0; // a new object, or none
    virtual int ArticleWeighting() const = 0;        // the lightest comes first; a negative one is hidden
    virtual bool ArticleHasBeenRead() const = 0;
    virtual void SetArticleRead() = 0;

    std::string ArticleAnalyticsName() const; // "2027-01-04 LANTERNS"
    bool ArticleInUse() const { return m_inUse; }
    void SetArticleInUse(bool used) { m_inUse = used; }

private:
    bool m_inUse = false;
};

// A goal of its event.
class IEventEffectProgress {
public:
    virtual ~IEventEffectProgress() = default;
    virtual double Progress() const = 0;
    virtual double Total() const = 0;
    virtual std::string ProgressString() const = 0;
    virtual int CurrentSpringSectionProgress() const = 0;
    virtual double RaceSessionProgress() const = 0;
    virtual bool EffectActiveDuringLastRace() const = 0;
    virtual int Steps() const = 0; // the runs that it has taken

    float Share() const { return Total() > 0 ? float(Progress() / Total()) : 0; } // for a bar
};

// Puts an offer into the store.
class IEventEffectStoreEntry {
public:
    virtual ~IEventEffectStoreEntry() = default;
    virtual std::string StoreEntryIdentifier() const = 0;
    virtual void UpdateStoreEntry(StoreEntry& entry) const = 0;
};
