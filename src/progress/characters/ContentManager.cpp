#include "progress/characters/ContentManager.h"
#include "common/bundles/AssetManager.h"
#include "core/logging/QVOutput.h"

void ContentCatalogue::RequestContent(const Names& referenceNames, OnReady onReady, OnProgress onProgress) {
    Names bundles;
    for (const std::string& name : referenceNames) {
        if (const int index = GetIndex(name); Has(index)) bundles.push_back(ItemAt(index).m_bundleName);
        else QVOutput::LogWarning("Content id {0} doesn't match any items in the serialised list.", name);
    }
    StartRoutine(LoadAndTell(std::move(bundles), std::move(onReady), std::move(onProgress)));
}

Routine ContentCatalogue::LoadAndTell(Names bundles, OnReady onReady, OnProgress onProgress) {
    const Result<> loaded = co_await LoadBundles(std::move(bundles));
    if (onProgress && loaded) onProgress(1);
    if (onReady) onReady(loaded);
}

RoutineOf<Result<>> ContentCatalogue::AwaitContent(Names referenceNames, OnProgress onProgress) {
    // Use a shared_ptr: the callback can still set the answer after this routine has been destroyed.
    const auto answer = std::make_shared<std::optional<Result<>>>();
    RequestContent(referenceNames, [answer](const Result<>& loaded) { *answer = loaded; }, std::move(onProgress));
    co_await Until([&] { return answer->has_value(); });
    co_return **answer;
}

RoutineOf<Result<>> ContentCatalogue::LoadBundles(Names bundles) {
    const Ref<AssetManager> assets = AssetManager::Instance();
    for (const std::string& bundle : bundles)
        if (assets->GetBundleAvailability(bundle) != AssetManager::BundleAssetLocations::None)
            assets->LoadBundle(bundle);
    for (const std::string& bundle : bundles) co_await Until([&] { return !assets->IsBundleLoading(bundle); });

    std::erase_if(bundles, IsLoaded);
    if (bundles.empty()) co_return {};
    co_return Failure(fmt::format("Failed to load the bundle {}.", fmt::join(bundles, ", ")));
}

bool ContentCatalogue::IsLoaded(std::string_view bundle) { return AssetManager::Instance()->IsBundleLoaded(bundle); }

void ContentCatalogue::UnloadContent() {
    for (int index = 0; index < Count(); ++index) AssetManager::Instance()->UnloadBundle(ItemAt(index).m_bundleName);
}

bool ContentCatalogue::AssetBundlesLoaded(std::span<const std::string> referenceNames) const {
    return std::ranges::all_of(referenceNames, [this](const std::string& name) {
        return !Has(GetIndex(name)) || IsLoaded(GetBundleName(name));
    });
}

int ContentCatalogue::GetIndex(std::string_view referenceName) const {
    for (int index = 0; index < Count(); ++index)
        if (ItemAt(index).m_referenceName == referenceName) return index;
    return CONTENT_INDEX_NOT_FOUND;
}

bool ContentCatalogue::TryGetContentReferenceNames(Names& names) const {
    names.clear();
    for (int index = 0; index < Count(); ++index) names.push_back(ItemAt(index).m_referenceName);
    return !names.empty();
}
