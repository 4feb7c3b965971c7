#pragma once

#include <vector>

#include "engine/render/Renderer.h"
#include "source/Common/Bindings/BaseIndexedDataSource.h"

namespace Quib {

struct EvoMeshInfo {
  std::vector<Engine::Ref<Engine::Mesh>> Meshes;
  RECORD(EvoMeshInfo)
};

class EvoMeshInfoDataSource : public BaseIndexedDataSource<Engine::Ref<Engine::Mesh>> {
  DESCRIBED(EvoMeshInfoDataSource)
};

// Picks by the entry, counted from 0, and a mesh of it, counted from 1: behind the last mesh comes the first again.
class IndexedEvoMeshDataSource : public EvoMeshInfoDataSource {
 public:
  std::vector<EvoMeshInfo> EvoMeshData;

  Engine::Ref<Engine::Mesh> GetData(const Engine::Any& value) const override;
  DESCRIBED(IndexedEvoMeshDataSource)
};

}  // namespace Quib
