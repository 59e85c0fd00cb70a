/*
 * Keeps results of slow jobs in files. A file's name is a digest of what is known before the run:
 * the recipe's key and code, the job's path and name, and its source. What the recipe reads while
 * it runs can't be in that name, so it is recorded in the file and compared with the content
 * folder before the result is used again. Jobs on several threads share the set of used names
 * behind a mutex. DropUnused reads the set without the lock, so it must wait until all runs have
 * ended.
 */
#include "content/RecipeCache.h"
#include "engine/assets/BundleFormat.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Paths.h"
#include <algorithm>

namespace content {
namespace {

// A digest of the recipes' code, calculated in tools/content/CMakeLists.txt. If it changes, all recipes run again.
constexpr char sourcesDigest[] = {
#include "SourcesDigest.inc"
};

// Makes one row of a cached result, such as a row "file" with the file's path and bytes.
Authored Row(std::string kind, std::initializer_list<std::string_view> texts) {
    Authored row = Authored::List({}, std::move(kind));
    for (const std::string_view text : texts) row.items.push_back(Authored::Text(std::string(text)));
    return row;
}

// Leaves out line numbers, so that the cached result stays valid when its source moves within the file.
std::string Encode(const Job::Output& output) {
    std::vector<Authored> rows;
    for (const Job::Input& input : output.inputs)
        rows.push_back(Row("input", {std::string(1, char(input.kind)), input.path, input.digest}));
    for (const Product& made : output.products)
        rows.push_back(Row("product", {made.name, made.className, EncodeAuthored(made.data), made.owner,
                                       made.listed ? "listed" : "", made.bundle}));
    for (const Job::File& file : output.files) rows.push_back(Row("file", {file.path, file.bytes}));
    for (const Authored& name : output.declared) rows.push_back(Row("declared", {name.name, name.text}));
    for (const Authored& name : output.mentioned) rows.push_back(Row("mentioned", {name.name, name.text}));
    return EncodeAuthored(Authored::List(std::move(rows)));
}

// Throws if the bytes are damaged.
Job::Output Decode(std::string_view bytes) {
    Job::Output output;
    Authored rows = DecodeAuthored(bytes).value();
    for (Authored& row : rows.items) {
        // `at` throws if a row has too few texts, and Restore treats that like a missing result.
        // Each text is moved out, so an index can be taken only once.
        const auto take = [&](std::size_t index) { return std::move(row.items.at(index).text); };
        if (row.name == "input") output.inputs.push_back({Job::Input::Kind(take(0).at(0)), take(1), take(2)});
        if (row.name == "product")
            output.products.push_back(
                {take(0), take(1), DecodeAuthored(take(2)).value(), take(3), !take(4).empty(), take(5)});
        if (row.name == "file") output.files.push_back({take(0), take(1)});
        if (row.name == "declared") output.declared.push_back(Field(take(0), take(1)));
        if (row.name == "mentioned") output.mentioned.push_back(Field(take(0), take(1)));
    }
    return output;
}

}

void RecipeCache::Run(const Recipe& recipe, Job& job) {
    const std::string file = FileOf(recipe, job);
    if (Restore(file, job)) return;
    // A failed Restore has left the job's output as it was. A job with mistakes isn't written
    // below, so the next build runs the recipe again and reports them again.
    recipe.make(job);
    // If this fails, the recipe just runs again next time.
    if (job.Mistakes().empty()) (void)Files::Write(file, Encode(job.Made()));
}

std::string RecipeCache::FileOf(const Recipe& recipe, const Job& job) {
    const std::string key = fmt::format("{}\n{}\n{}\n{}\n{}", recipe.key, sourcesDigest, job.Path(), job.Name(),
                                        EncodeAuthored(job.Source()));
    const std::string file = Paths::Join(m_folder, Crypto::Md5Hex(key) + ".made");
    // Several threads insert into the set. The file counts as used even if it doesn't exist yet,
    // because Run may be about to write it.
    const std::scoped_lock lock(m_mutex);
    m_used.insert(file);
    return file;
}

bool RecipeCache::Restore(const std::string& file, Job& job) const {
    const Result<std::string> bytes = Files::Read(file);
    if (!bytes) return false;
    try {
        Job::Output output = Decode(*bytes);
        const auto unchanged = [&](const Job::Input& input) { return input.digest == input.PresentDigest(m_content); };
        // If no inputs are recorded, this test passes and the file's name alone decides.
        if (!std::ranges::all_of(output.inputs, unchanged)) return false;
        job.Made() = std::move(output);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

void RecipeCache::DropUnused() const {
    // If the folder can't be listed, nothing is deleted.
    for (const std::string& file : Files::List(m_folder, "*.made").value_or(std::vector<std::string>()))
        if (!m_used.contains(file)) (void)Files::Delete(file);
}

}
