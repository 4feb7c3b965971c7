/*
 * Finds a mesh by an Indexed2DValue, and gives null for other kinds of value.
 */
#include "source/Common/Bindings/Unused/EvoMeshInfo.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "source/Common/Bindings/Indexed2DValue.h"

namespace Quib {

DESCRIBE(EvoMeshInfo, void, Meshes);
DESCRIBE(EvoMeshInfoDataSource, Engine::DataAsset);
DESCRIBE(IndexedEvoMeshDataSource, EvoMeshInfoDataSource, EvoMeshData);

Engine::Ref<Engine::Mesh> IndexedEvoMeshDataSource::GetData(const Engine::Any& value) const {
  const auto* place = value.As<Indexed2DValue>();
  if (!place || place->X >= std::ssize(EvoMeshData)) return nullptr;
  // A negative X throws, whereas one past the end has already returned null.
  if (place->X < 0) throw Engine::OutOfRangeError("Meshes not found: " + std::to_string(place->X) + ".", "value");
  const auto& meshes = EvoMeshData[size_t(place->X)].Meshes;
  // With three meshes, Y of 3 gives the last, 4 wraps to the first, and 0 or less also gives the
  // first.
  return meshes.empty() ? nullptr : meshes[size_t(std::max(place->Y, 1) - 1) % meshes.size()];
}

}  // namespace Quib
