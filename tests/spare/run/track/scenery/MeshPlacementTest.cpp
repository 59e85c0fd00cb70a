#include "run/track/scenery/PlacementTest.h"
#include "spare/run/track/scenery/ProceduralMesh_PlacementOnMeshRandom.h"

using MeshPlacementTest = PlacementTest;

TEST_F(MeshPlacementTest, PropsStandUprightOnAWall) {
    const ProceduralMesh_Pool& pool = MakePool();
    auto& wall = Make<MeshCollider>();
    wall.SetMesh(Mesh::Quad());
    auto& moss = wall.GetObject().Add<ProceduralMesh_PlacementOnMeshRandom>();
    FieldOf<std::vector<Ref<MeshCollider>>>(moss, "meshColliders") = {wall};
    FieldOf<float>(moss, "numMeshes") = 12;
    AddType<ProceduralMesh_TypeRandom>(moss, pool);
    LookFrom({});
    EXPECT_EQ(pool.UsedObjects(), 12);
    for (const Ref<ProceduralMesh>& prop : pool.GetObject().FindAllBelow<ProceduralMesh>()) {
        EXPECT_TRUE(Mesh::Quad().GetBounds().Contains(prop->GetObject().Position()));
        EXPECT_LT(Angle(prop->GetObject().Up(), Direction::back), 0.1f);
    }
}
