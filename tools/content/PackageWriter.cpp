/*
 * Encodes the items without mistakes and writes the results to the output folders. WriteBundle()
 * also enters each bundle in a catalogue and, if it is not external, in the directory, so the
 * catalogues and the package can only be written after all bundles. Each file goes through
 * Write(), which remembers its path. DeleteLeftovers() compares these paths with the list of the
 * last build and must therefore come last.
 */
#include "content/PackageWriter.h"
#include "common/bundles/AssetBundleCatalogue.h"
#include "core/json/JSONRecord.h"
#include "engine/assets/Package.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include "engine/text/Numbers.h"
#include <algorithm>
#include <filesystem>

namespace content {
namespace {

constexpr std::string_view platform = "android";

using Catalogue = AssetBundleCatalogue::SerializableAssetBundleCatalogue;
using CatalogueBundle = AssetBundleCatalogue::SerializableBundleInfo;
using BundleType = AssetBundleInfo::AssetBundleType;

// Returns the base names of the other bundles to which these items refer.
std::set<std::string> Needs(const PlannedBundle& bundle, std::span<Item* const> items) {
    // Works with base names, so the variants of one bundle count as a single name, and a variant
    // never needs its own siblings.
    std::set<std::string> names;
    for (const Item* item : items)
        for (const PlannedBundle* needed : item->needs)
            if (needed->BaseName() != bundle.BaseName()) names.emplace(needed->BaseName());
    return names;
}

CatalogueBundle Describe(const PlannedBundle& bundle, std::span<Item* const> items, std::string_view bytes) {
    // The file name is preliminary: WriteBundle() may still add the checksum to it.
    CatalogueBundle info{.name = bundle.name,
                         .filename = bundle.name,
                         .hash = Crypto::Md5Hex(bytes),
                         .crc = Crypto::Crc32(bytes),
                         .m_bundleType = bundle.external ? BundleType::External : BundleType::InApp,
                         .FileSizeBytes = std::int64_t(bytes.size())};
    // The catalogue doesn't name the package as a dependency, while DirectoryRow() keeps it.
    for (const std::string& name : Needs(bundle, items))
        if (name != Package::fileName) info.dependencies.push_back(name);
    // Items that are not listed are packed all the same, but the catalogue does not show them.
    for (const Item* item : items)
        if (item->listed)
            info.assetList.push_back({item->name, item->path, item->kind == Item::Kind::Part, item->byComponent});
    return info;
}

Authored DirectoryRow(const PlannedBundle& bundle, std::span<Item* const> items, std::string file) {
    Authored needs = Authored::List({}, "needs"), holds = Authored::List({}, "holds");
    for (const std::string& name : Needs(bundle, items)) needs.items.push_back(Authored::Text(name));
    for (const Item* item : items) holds.items.push_back(Authored::Text(item->name));
    return Authored::Map({Field("name", std::string(bundle.BaseName())), Field("file", std::move(file)), needs, holds});
}

class PackageWriter {
public:
    PackageWriter(BundlePlan& plan, Stock& stock, const OutputFolders& folders)
        : m_plan(plan), m_stock(stock), m_folders(folders) {}

    void WriteBundle(const PlannedBundle& bundle);
    void WriteCatalogues();
    void WritePackage(const Authored& settings);
    void Write(const std::string& folder, std::string_view file, std::string_view bytes);
    void DeleteLeftovers();

private:
    std::string PackagedPath(std::string_view folderField, std::string_view file) const {
        // With "AssetBundles" as the folder, the file "a" gets the path "AssetBundles/android/a".
        return fmt::format("{}/{}/{}", m_plan.ConfiguredText(folderField, "AssetBundles"), platform, file);
    }
    static std::string ExternalPath(std::string_view file) {
        return fmt::format("assetBundles/external/{}/{}", platform, file);
    }
    void Note(const Result<>& outcome) {
        if (!outcome) m_stock.mistakes.insert(outcome.error());
    }

    BundlePlan& m_plan;
    Stock& m_stock;
    // Only a reference, so the folders must outlive the writer.
    const OutputFolders& m_folders;
    Catalogue m_packaged, m_external;
    Authored m_directory = Authored::List({});
    // The paths of all files of this build, including those that had not changed.
    std::vector<std::string> m_written;
};

void PackageWriter::WriteBundle(const PlannedBundle& bundle) {
    const std::vector<Item*> items = m_stock.ItemsOf(bundle);
    const std::string bytes = EncodeItems(bundle.name, items, Places::Drop);
    // `info` refers to the entry inside the catalogue, so the file name that is set below ends up
    // there too.
    CatalogueBundle& info =
        (bundle.external ? m_external : m_packaged).m_bundleInfo.emplace_back(Describe(bundle, items, bytes));
    // An external bundle goes to the release folder, keeps its plain name and gets no row in the
    // directory.
    if (bundle.external) return Write(m_folders.release, ExternalPath(info.filename), bytes);

    // A setting that can't be read as a truth value counts as true.
    if (ParseNumber<bool>(m_plan.ConfiguredText("inAppBundleNamesAppendCRC", "true")).value_or(true))
        info.filename = AssetBundleCatalogue::BundleNameWithCRC(info.filename, info.crc);
    const std::string file = PackagedPath("inAppBundlesFolder", info.filename);
    Write(m_folders.package, file, bytes);
    // The variants of a bundle share their base name, so only one of them may have a row: the
    // fallback.
    if (bundle.Variant().empty() || bundle.Variant() == BundlePlan::fallbackVariant)
        m_directory.items.push_back(DirectoryRow(bundle, items, file));
}

void PackageWriter::WriteCatalogues() {
    const std::string packaged = m_plan.ConfiguredText("inAppBundleCatalogueFilename", "inapp_catalogue");
    const std::string external = m_plan.ConfiguredText("externalAssetsCatalogueFilename", "external_catalogue");
    Write(m_folders.package, PackagedPath("bundlesCatalogueFolder", packaged), JSONRecord::Write(m_packaged));
    Write(m_folders.release, ExternalPath(external), JSONRecord::Write(m_external));
}

void PackageWriter::WritePackage(const Authored& settings) {
    const PlannedBundle& package = m_plan.GetPackage();
    std::vector<Item*> items = m_stock.ItemsOf(package);
    // The package's own row must be added before the note below copies the directory.
    m_directory.items.push_back(DirectoryRow(package, items, package.name));
    // The notes are made here and are not in the Stock, so ItemsOf() can't return them. They are
    // stored after the package's other items and must live until EncodeItems() is done.
    Item notes[] = {{.kind = Item::Kind::Note, .name = std::string(Package::settingsNote), .data = settings},
                    {.kind = Item::Kind::Note, .name = std::string(Package::directoryNote), .data = m_directory}};
    for (Item& note : notes) items.push_back(&note);
    Write(m_folders.package, package.name, EncodeItems(package.name, items, Places::Drop));
}

void PackageWriter::Write(const std::string& folder, std::string_view file, std::string_view bytes) {
    // The path is remembered even if the file turns out to be unchanged; otherwise
    // DeleteLeftovers() would delete it.
    const std::string& path = m_written.emplace_back(Paths::Join(folder, file));
    if (const Result<std::string> old = Files::Read(path); !old || *old != bytes) Note(Files::Write(path, bytes));
}

// Only deletes files that an earlier build has put on the list "written". So a wrong folder on the command line can't
// delete anything else.
void PackageWriter::DeleteLeftovers() {
    const std::string list = Paths::Join(m_folders.cache, "written");
    // The package and release folders lie side by side, so one base serves both. With the package
    // in "/out/game", the list holds paths that start below "/out", and it stays valid if that
    // whole folder is moved.
    const std::string base(Paths::Folder(m_folders.package));
    std::vector<std::string> written;
    for (const std::string& path : m_written) written.push_back(path.substr(base.size()));
    // In the first build there is no list yet, so nothing is deleted.
    for (const std::string& old : Files::ReadLines(list).value_or(std::vector<std::string>()))
        if (!std::ranges::count(written, old)) Note(Files::Delete(base + old));
    Note(Files::WriteLines(list, written));
}

}

OutputFolders::OutputFolders(std::string packageFolder)
    : package(std::filesystem::absolute(packageFolder).lexically_normal()) {
    // "out/game/" would keep its slash, and the release folder would then become "-release" inside
    // the package instead of "game-release" beside it.
    if (package.ends_with('/')) package.pop_back();
    release = package + "-release";
    cache = package + "-cache";
}

void WritePackage(BundlePlan& plan, Stock& stock, const Authored& settings, const OutputFolders& folders) {
    PackageWriter writer(plan, stock, folders);
    for (const PlannedBundle* bundle : plan.Bundles()) writer.WriteBundle(*bundle);
    for (const auto& [path, bytes] : stock.files) writer.Write(folders.package, path, bytes);
    writer.WriteCatalogues();
    writer.WritePackage(settings);
    writer.DeleteLeftovers();
}

}
