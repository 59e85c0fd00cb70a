/*
 * Checks how configuration assets are found and how layered values are combined. The first part
 * writes a small package to a temporary folder, makes SystemConfiguration load from it and looks
 * assets up by class. The second part works on StackableData alone: a base value and override
 * layers share an id, and the retrieval operation set for that id decides how they become one
 * result. Results are cached by id, so changes to a layer have to be visible in the next read.
 */
#include "core/config/SystemConfiguration.h"
#include "engine/assets/BundleFormat.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/text/Unicode.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"

using testing::Contains, testing::ElementsAre, testing::StartsWith, testing::StrEq, testing::ThrowsMessage;
using namespace Quovell;

class OvenSettings : public SystemConfigurationAsset {
public:
    using SystemConfigurationAsset::ValidateDirectory, SystemConfigurationAsset::ValidateFile;

private:
    void Validate() override {}
    DESCRIBE(OvenSettings, SystemConfigurationAsset)
};
REGISTER_TYPE(OvenSettings);

class PizzaOvenSettings : public OvenSettings {
    DESCRIBE(PizzaOvenSettings, OvenSettings)
};
REGISTER_TYPE(PizzaOvenSettings);

using ConfigurationTest = CoreTest;
using Retrieval = StackableData::RetrievalOperation;

TEST_F(ConfigurationTest, TheLaterListedAssetCountsAndAnUnlistedClassKeepsItsDefaults) {
    const TemporaryFolder folder;
    // A deque leaves its elements in place while it grows, so the texts handed to the package
    // entries stay valid.
    std::deque<std::string> bodies;
    BundleContents package{"package"};
    for (const auto& [name, className, fields] :
         {std::tuple("ActiveRuntimeConfiguration", "ActiveRuntimeConfiguration", "{ activeConfig: listed }"),
          {"listed", "RuntimeConfiguration", "{ configurationAssets: [early, nothing, late] }"},
          {"early", "PizzaOvenSettings", "{}"},
          {"late", "PizzaOvenSettings", "{}"}})
        package.entries.push_back({BundleEntry::Kind::Asset,
                                   bodies.emplace_back("resources/" + ToLower(name) + ".yaml"), name, className,
                                   bodies.emplace_back(EncodeAuthored(FromFlowText(fields)))});
    Files::Write(folder / "package", EncodeBundle(package)).value();
    Folders::SetPackage(folder.Path());

    // Drops the running system, so that the next GetConfig starts from the package that has just
    // been set.
    ProcessManager::UnregisterSystem<SystemConfiguration>();
    const ExpectedErrors errors;
    EXPECT_EQ(SystemConfiguration::GetConfig<PizzaOvenSettings>()->Name(), "late");
    EXPECT_THAT(errors.Texts(), Contains(StartsWith("Null config asset")));

    // An asset added at run time takes precedence over the listed ones.
    auto& added = Asset::Make<PizzaOvenSettings>();
    SystemConfiguration::AddConfig(added);
    EXPECT_EQ(SystemConfiguration::GetConfig<PizzaOvenSettings>().Get(), &added);

    // The package lists just the derived class, and the lookup goes by exact class, so
    // OvenSettings gets an instance with defaults. Asking again returns that same instance.
    const Ref<OvenSettings> defaults = SystemConfiguration::GetConfig<OvenSettings>();
    EXPECT_EQ(&defaults->GetType(), &OvenSettings::s_type);
    EXPECT_EQ(SystemConfiguration::GetConfig<OvenSettings>(), defaults);
}

TEST_F(ConfigurationTest, AnAssetChecksPathsFromAFolderEvenWithASlashInFront) {
    const TemporaryFolder folder;
    ASSERT_TRUE(Files::Write(folder / "sub/file", ""));
    // The leading slash does not make this a path from the root; it is still looked up inside the
    // given folder.
    EXPECT_TRUE(OvenSettings::ValidateDirectory("/sub", folder.Path()));
    EXPECT_TRUE(OvenSettings::ValidateFile("/sub/file", folder.Path()));
    // A blank base folder leaves a full path usable as it is.
    EXPECT_TRUE(OvenSettings::ValidateFile(folder / "sub/file", " "));
    // The path exists but is a folder, so it does not pass as a file.
    EXPECT_FALSE(OvenSettings::ValidateFile("/sub", folder.Path()));
}

TEST_F(ConfigurationTest, LayersCombineAsTheirIdSays) {
    StackableData data;
    data.SetBaseValue(1, 2);
    const StackableDataHandle top = data.AddOverride(1, 3);
    // With base 2 and override 3: the latest is 3, the base 2, the product 6 and the sum 5.
    for (const auto& [operation, result] :
         {std::pair(Retrieval::Latest, 3), {Retrieval::Base, 2}, {Retrieval::Multiply, 6}, {Retrieval::Addition, 5}}) {
        data.SetRetrievalOperation<int>(1, operation);
        EXPECT_EQ(data.Get<int>(1), result);
    }
    EXPECT_EQ(data.GetOverride<int>(top, 1), 3);
    // The layer holds an int, and asking for another type gives zero instead of a converted value.
    EXPECT_EQ(data.GetOverride<float>(top, 1), 0);
    // Addition is still set from the loop, and the sum wraps: INT32_MAX + 2 is INT32_MIN + 1.
    data.AddOverride(top, 1, INT32_MAX);
    EXPECT_EQ(data.Get<int>(1), INT32_MIN + 1);

    data.SetBaseValue(3, Vector3(1, 2, 3), Retrieval::Multiply);
    data.AddOverride(top, 3, Vector3(2, 0, 1));
    // Vectors are multiplied component by component.
    EXPECT_EQ(data.Get<Vector3>(3), Vector3(2, 0, 3));

    data.SetBaseValue(2, false, Retrieval::LogicalAnd);
    data.AddOverride(top, 2, true);
    EXPECT_FALSE(data.Get<bool>(2, true, true));
    data.SetRetrievalOperation<bool>(2, Retrieval::LogicalOr);
    EXPECT_TRUE(data.Get<bool>(2));
    // Setting an operation that the type lacks is accepted; the read is what throws.
    data.SetRetrievalOperation<bool>(2, Retrieval::Multiply);
    EXPECT_THAT([&] { data.Get<bool>(2); },
                ThrowsMessage<std::logic_error>(StrEq("No multiplication operation available for type: bool")));
}

TEST_F(ConfigurationTest, AChangedLayerIsToldAndReadAfresh) {
    StackableData data;
    std::vector<int> updated;
    data.OnDataUpdated().Add(*QVCore::Instance(), [&](int id) { updated.push_back(id); });
    data.SetBaseValue(1, 0.5f);
    const StackableDataHandle top = data.AddOverride(1, 7);
    EXPECT_EQ(data.TryGet<float>(1), 0.5f);
    EXPECT_EQ(data.TryGet<int>(1), std::nullopt) << "the cache holds a float";
    // Even the same value written again discards the cached float, so the int can now be read.
    data.AddOverride(top, 1, 7);
    EXPECT_EQ(data.TryGet<int>(1), 7);

    data.ClearOverrides(top);
    EXPECT_EQ(data.TryGet<int>(1), std::nullopt);
    EXPECT_EQ(data.TryGet<int>(1, false), 7);
    // The base value is still there after the override layer has been cleared.
    EXPECT_TRUE(data.HasData(1));

    const ExpectedErrors errors;
    data.RemoveOverrides(top);
    // The handle's layer is gone, so the write logs an error and listeners hear nothing about id
    // 2.
    data.AddOverride(top, 2, 9);
    EXPECT_THAT(errors.Texts(), ElementsAre(StartsWith("Attempting to update")));
    EXPECT_THAT(updated, ElementsAre(1, 1, 1, 1));
}
