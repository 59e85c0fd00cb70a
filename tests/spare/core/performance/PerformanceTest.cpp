/*
 * Checks that objects follow the active quality profile and that a custom profile survives a trip
 * through a file. The fixture's one scalable feature links the two sides: profiles give it a level
 * and dependent objects ask for one. The first test swaps and edits profiles under a fixed set of
 * objects. The second steps a profile through its levels, saves it, reads it back and then spoils
 * the file.
 */
#include "core/performance/ScalablePerformance.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "spare/core/performance/PerformanceDependency.h"
#include "spare/core/performance/PerformanceProfileCustom.h"
#include "support/CoreTest.h"
#include "support/FlowText.h"
#include "support/TestSurfaces.h"

using namespace Quovell;
using testing::ElementsAre, testing::HasSubstr;

namespace {

using Attribute = PerformanceProfile::PerformanceAttribute;
using enum PerformanceProfile::QualityLevel;

class Performance : public CoreTest {
protected:
    Performance() { m_shadows.ID = "Shadows"; }

    PerformanceProfile& Profile(std::string name, std::vector<Attribute> attributes) {
        auto& profile = Asset::Make<PerformanceProfile>(std::move(name));
        FieldOf<std::vector<Attribute>>(profile, "attributes") = std::move(attributes);
        return profile;
    }
    // The object is inactive while the component and its requirement are put in, so the component
    // first becomes active with the required level already set.
    Ref<Object> Dependent(PerformanceProfile::QualityLevel level, std::string_view fields = "{}") {
        Object& object = Object::Make("Dependent");
        object.SetActive(false);
        FieldOf<Attribute>(AddAuthored<PerformanceDependency>(object, fields),
                           "requiredPerformanceAttribute") = {m_shadows, level};
        object.SetActive(true);
        return object;
    }

    ScalableFeature& m_shadows = Asset::Make<ScalableFeature>();
};

TEST_F(Performance, ObjectsFollowTheProfileAndASilentOneSupportsOnlyHighLevels) {
    const std::vector<Ref<Object>> objects{Dependent(High), Dependent(Low), Dependent(High, "{ comparison: LessThan }"),
                                           Dependent(Medium, "{ comparison: Exactly, onDependencyNotMet: Destroy }"),
                                           Dependent(Medium, "{ comparison: Exactly, onDependencyNotMet: TriggerEvent, "
                                                             "triggeredEvent: { call: SetActive, with: false } }")};
    // Lets a frame pass, then gives one character per object: x for a destroyed one, whose Ref
    // tests false, + for an active and - for an inactive one.
    const auto states = [&] {
        RunFrames(1);
        std::string text;
        for (const Ref<Object>& object : objects) text += !object ? 'x' : object->Active() ? '+' : '-';
        return text;
    };
    auto& performance = Make<ScalablePerformance>();
    performance.SetPerformanceProfile(Profile("silent", {}));
    EXPECT_EQ(states(), "+--++");
    performance.AddPerformanceProfile(Profile("best", {{m_shadows, VeryHigh}}));
    performance.SetPerformanceProfile("best");
    // VeryHigh is not exactly Medium, so the fourth object is destroyed here and stays x in the
    // later check, while the fifth is switched off by its event.
    EXPECT_EQ(states(), "++-x-");

    const ExpectedErrors errors;
    performance.SetPerformanceProfile("unknown");
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("unknown")));
    EXPECT_EQ(performance.ActiveProfile()->Name(), "best");

    // Writing the level straight into the vector tells nobody, hence the OnProfileUpdated call
    // after it.
    FieldOf<std::vector<Attribute>>(*performance.ActiveProfile(), "attributes")[0].Level = VeryLow;
    performance.ActiveProfile()->OnProfileUpdated();
    EXPECT_EQ(states(), "--+x-");
}

TEST_F(Performance, ACustomProfileComesBackFromItsFile) {
    const std::string path = Folders::Data() + "/profile.json";
    auto& made = PerformanceProfileCustom::LoadOrCreate(path, "mine");
    made.SetAttributes(std::array{Ref(m_shadows)});
    // A call moves the level one step up and wraps from VeryHigh to VeryLow. The sixth ends on
    // High, the level the saved file must give back.
    for (const auto level : {High, VeryHigh, VeryLow, Low, Medium, High}) {
        made.UpdateAttribute(made.Attributes()[0]);
        EXPECT_EQ(made.Attributes()[0].Level, level);
    }
    auto& performance = Make<ScalablePerformance>();
    performance.AddPerformanceProfile(made);
    made.UpdateAndSaveProfile(path);
    EXPECT_EQ(performance.ActiveProfile().Get(), &made);
    EXPECT_EQ(made.GetAttributeSetting(PerformanceProfileCustom::LoadOrCreate(path, "again").Attributes()[0]),
              "Shadows (High)");

    const ExpectedErrors errors;
    // The file still holds the old ID, so its entry matches no feature and is dropped with an
    // error.
    m_shadows.ID = "Renamed";
    EXPECT_TRUE(PerformanceProfileCustom::LoadOrCreate(path, "old").Attributes().empty());
    Files::Write(path, "[").value();
    PerformanceProfileCustom::LoadOrCreate(path, "damaged");
    PerformanceProfileCustom::DeleteFrom(path);
    // The first call has removed the file, damaged as it was, so this one finds nothing and
    // reports that.
    PerformanceProfileCustom::DeleteFrom(path);
    EXPECT_THAT(errors.Texts(), ElementsAre(HasSubstr("unknown feature"), HasSubstr("cannot be read"),
                                            "No saved profile found at " + path));
}

}
