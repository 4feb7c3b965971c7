/*
 * Resolves a binding value to an authored appearance record and lets other bindings pick a colour
 * from it. GetData sorts the value by its type and passes both kinds on to the lookup by list and
 * entry, where the bounds are checked. FindColor builds on GetData, so one empty result covers a
 * missing source, entry, preset or colour.
 */
#include "source/Common/Bindings/Unused/EvoMaterialInfo.h"

#include <algorithm>

#include "source/Common/Bindings/Indexed2DValue.h"

namespace Quib {

DESCRIBE(EvoMaterialInfoData, Engine::DataAsset, Texture, Colors, Source, LevelColor);
DESCRIBE(EvoMaterialInfo, void, _overrideTexture, ColorPreset, Material, LevelMaterial);
DESCRIBE(EvoMaterialSourceList, void, Name, Sources);
DESCRIBE(EvoMaterialInfoDataSource, Engine::DataAsset);
DESCRIBE(IndexedEvoMaterialData, EvoMaterialInfoDataSource, SourcesList);

Engine::Ref<Engine::Texture> EvoMaterialInfo::GetTexture() const {
  // With neither an override nor a preset this returns the null override, so callers must accept
  // null.
  if (_overrideTexture || !ColorPreset) return _overrideTexture;
  return ColorPreset->Texture;
}

std::optional<Engine::Color> EvoMaterialInfoDataSource::FindColor(const Engine::Ref<EvoMaterialInfoDataSource>& source,
                                                                  const Engine::Any& value, int32_t colorIndex) {
  const EvoMaterialInfo* entry = source ? source->GetData(value) : nullptr;
  if (!entry || !entry->ColorPreset) return std::nullopt;
  const auto& colors = entry->ColorPreset->Colors;
  if (colorIndex < 0 || size_t(colorIndex) >= colors.size()) return std::nullopt;
  return colors[size_t(colorIndex)];
}

const EvoMaterialInfo* IndexedEvoMaterialData::GetData(const Engine::Any& value) const {
  if (const auto* index = value.As<int32_t>()) return GetDataWithOneIndex(*index);
  if (const auto* indexes = value.As<Indexed2DValue>()) return TryGetDataWithTwoIndexes(*indexes);
  return nullptr;
}

const EvoMaterialInfo* IndexedEvoMaterialData::GetDataWithOneIndex(int32_t index) const {
  // Raising to 1 before subtracting keeps the lowest int from overflowing: 3 gives entry 2, while
  // 1, 0 and -5 give entry 0.
  return TryGetDataWithTwoIndexes({0, std::max(index, 1) - 1});
}

const EvoMaterialInfo* IndexedEvoMaterialData::TryGetDataWithTwoIndexes(Indexed2DValue indexes) const {
  const auto list = size_t(std::max(indexes.X, 0)), entry = size_t(std::max(indexes.Y, 0));
  if (list >= SourcesList.size() || entry >= SourcesList[list].Sources.size()) return nullptr;
  // Points into SourcesList, so the result must not be kept across a change of that list.
  return &SourcesList[list].Sources[entry];
}

}  // namespace Quib
