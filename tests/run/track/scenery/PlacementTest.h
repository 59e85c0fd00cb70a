/*
 * Builds small scenes for tests of prop placement: a template prop, a pool that hands out its
 * copies, and a ribbon with a placement component that draws on the pool. The pool type links the
 * two, and fields are written by name through FieldOf. A test makes its pool first, then the
 * placement, and then calls LookFrom to run frames with the camera at a given position. Places
 * then tells where the props stand.
 */
#pragma once
#include "core/config/SystemConfiguration.h"
#include "core/pools/PrefabPoolManager.h"
#include "core/systems/ProcessManager.h"
#include "engine/graphics/Camera.h"
#include "run/track/scenery/ProceduralMesh_PlacementManager.h"
#include "run/track/scenery/ProceduralMesh_PlacementOnRibbon.h"
#include "support/CoreTest.h"
#include "support/TestSurfaces.h"

// Test fixture with a camera at the origin, which sees 40 units far unless a test changes that.
class PlacementTest : public CoreTest {
protected:
    using Profile = ProceduralMesh_PlacementSetup::PerformanceSetup;
    using Grid = ProceduralMesh_PlacementOnRibbonGrid;
    using Scatter = ProceduralMesh_PlacementOnRibbonRandom;

    PlacementTest() {
        m_camera.SetTag("GameCamera");
        ProcessManager::RegisterSystem<ProceduralMesh_PlacementManager>();
    }

    // The instance id serves as GUID, so two pools in one test have different types. The fields
    // are set on the template before CopyOf, so the copy starts with them.
    template <class Pool = ProceduralMesh_Pool> static Pool& MakePool(int count = 200, float fadeTime = 0) {
        Object& prop = Object::MakeTemplate("Prop");
        prop.Add<ProceduralMesh>();
        auto& type = Asset::Make<Quovell::PrefabPoolType>("Props");
        type.SetGUID(std::to_string(type.InstanceId()));
        auto& pool = Object::MakeTemplate("Pool").Add<Pool>();
        FieldOf<Ref<Quovell::PrefabPoolType>>(pool, "objectPoolType") = type;
        FieldOf<Ref<Object>>(pool, "prefab") = prop;
        FieldOf<int>(pool, "initialObjectCount") = count;
        FieldOf<float>(pool, "fadeTimeSeconds") = fadeTime;
        return CopyOf(pool);
    }
    // The returned reference points into the vector of the placement. Another AddType on the same
    // placement can move the vector's elements, so finish with one type before adding the next.
    template <class Type> static Type& AddType(Component& placement, const ProceduralMesh_Pool& pool) {
        Type& type = FieldOf<std::vector<Type>>(placement, "meshTypes").emplace_back();
        type.m_meshPoolType = pool.ObjectPoolType();
        return type;
    }
    template <class Kind> static Kind& OnRibbon(const TestSurfaces::Knots& knots, float halfWidth) {
        Quovell::Ribbon& ribbon = TestSurfaces::MakeRibbon(knots, halfWidth);
        Kind& placement = ribbon.GetObject().Add<Kind>();
        FieldOf<std::vector<Ref<Quovell::Ribbon>>>(placement, "ribbons") = {ribbon};
        return placement;
    }
    // Makes a row of props, one in the middle of each block of 10 units.
    static Grid& MakeRow(int blocks, const ProceduralMesh_Pool& pool,
                         Ref<ProceduralMesh_SetupTypeGrid> deviations = {}) {
        // The ribbon is 1 unit wide, less than the stride of 10, so there is only one column of
        // props.
        Grid& grid = OnRibbon<Grid>(TestSurfaces::Straight(blocks, 10), 0.5f);
        FieldOf<float>(grid, "strideZ") = FieldOf<float>(grid, "strideX") = 10;
        AddType<ProceduralMesh_TypeGrid>(grid, pool).m_setup = deviations;
        return grid;
    }
    // Scatters 64 props on a straight ribbon of 32 units.
    static Scatter& MakeScatter(const ProceduralMesh_Pool& pool) {
        Scatter& scatter = OnRibbon<Scatter>(TestSurfaces::Straight(4, 8), 2);
        FieldOf<NumMeshesType>(scatter, "numMeshesType") = NumMeshesType::PerMetreSquare;
        // The ribbon is 4 * 8 = 32 long and 2 * 2 = 4 wide. Half a prop on each of its 128 square
        // units makes 64.
        FieldOf<float>(scatter, "numMeshes") = 0.5f;
        AddType<ProceduralMesh_TypeRibbonRandom>(scatter, pool);
        return scatter;
    }
    static ProceduralMesh_PlacementSetup& SetProfiles(Component& placement, std::vector<Profile> profiles) {
        auto& setup = Asset::Make<ProceduralMesh_PlacementSetup>();
        FieldOf<std::vector<Profile>>(setup, "profiles") = std::move(profiles);
        FieldOf<Ref<ProceduralMesh_PlacementSetup>>(placement, "setup") = setup;
        return setup;
    }
    static void SwitchOn(std::string_view setting) {
        FieldOf<bool>(*Quovell::SystemConfiguration::GetConfig<ProceduralMesh_SystemConfig>(), setting) = true;
    }

    void LookFrom(Vector3 position, int frames = 1) {
        m_camera.SetPosition(position);
        for (int i = 0; i < frames; ++i) {
            RunFrames(1);
            // The Update action is sent by hand after each frame, so the camera has its new
            // position by then.
            ProcessManager::ProcessSystemAction(SystemAction::Update);
        }
        RunFrames(1); // removes the props that went back to their pool
    }
    static std::vector<Vector3> Places(const ProceduralMesh_Pool& pool) {
        std::vector<Vector3> places;
        for (const Ref<ProceduralMesh>& prop : pool.GetObject().FindAllBelow<ProceduralMesh>())
            places.push_back(prop->GetObject().Position());
        // Sorted by z and then x, so tests can compare places without depending on the order of
        // props in the pool.
        std::ranges::sort(places, {}, [](Vector3 place) { return std::pair(place.z, place.x); });
        return places;
    }

    Object& m_camera = Make<Camera>().GetObject();
    PrefabPoolManager& m_pools = Make<PrefabPoolManager>();
};
