/*
 * Checks that unloading a template frees the meshes and materials of its renderers, but not an
 * asset that somebody else still holds. The loaded assets are changed in memory first, so a later
 * load tells whether it got the old object or read the file again.
 */
#include "source/Common/Assets/AssetUtils.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/render/Renderer.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

using Engine::Resources;

TEST(AssetUtilsTest, ATemplatesPartsAreReleasedWithTheirLastUser) {
  TestFolder folder;
  folder.Write("BuiltIn/own.asset", R"({"type": "Mesh", "VertexCount": 3})");
  folder.Write("BuiltIn/shared.asset", R"({"type": "Mesh", "VertexCount": 3})");
  folder.Write("BuiltIn/paint.asset", R"({"type": "Material"})");
  Engine::Application app({.Assets = folder.Path});
  app.Start();
  auto& figure = Engine::SceneObject::Create("figure");
  auto& lost = Engine::SceneObject::Create("hat", figure);
  lost.SetActive(false);
  figure.Add<Engine::MeshRenderer>().Mesh = Resources::Load<Engine::Mesh>("own");
  // The empty slot is deliberate: unloading has to cope with renderers that lack a material.
  figure.Find<Engine::MeshRenderer>()->SharedMaterials = {nullptr, Resources::Load<Engine::Material>("paint")};
  lost.Add<Engine::SkinnedRenderer>().Mesh = Resources::Load<Engine::Mesh>("shared");
  Resources::Load<Engine::Mesh>("own")->VertexCount = Resources::Load<Engine::Mesh>("shared")->VertexCount = 9;
  Resources::Load<Engine::Material>("paint")->Name = "changed";

  auto user = Resources::Load<Engine::Mesh>("shared");
  // The figure is unloaded and destroyed from a callback of its own component, during a frame.
  figure.Find<Engine::MeshRenderer>()->CallLater(0, [&figure] {
    AssetUtils::UnloadTemplate(figure);
    AssetUtils::UnloadAsset(figure);  // no asset
    AssetUtils::UnloadAsset(nullptr);
    Engine::Destroy(figure);
  });
  app.Frames(3);
  // A count of 3 comes from the file; 9 would mean that the changed mesh was still loaded.
  EXPECT_EQ(Resources::Load<Engine::Mesh>("own")->VertexCount, 3);
  EXPECT_EQ(Resources::Load<Engine::Material>("paint")->Name, "paint");
  // This reference kept the shared mesh alive, so it still has the changed count.
  EXPECT_EQ(user->VertexCount, 9);
}

}  // namespace
}  // namespace Quib
