#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/render/Material.h"
#include "source/Common/Bindings/BaseIndexedDataSource.h"

namespace Quib {

struct Indexed2DValue;

// A set of colours and pictures that belong together.
class EvoMaterialInfoData : public Engine::DataAsset {
 public:
  Engine::Ref<Engine::Texture> Texture;
  std::vector<Engine::Color> Colors;
  Engine::Ref<Engine::Sprite> Source;
  Engine::Color LevelColor;
  DESCRIBED(EvoMaterialInfoData)
};

// How a character of one evolution and rank looks on its portrait and card.
struct EvoMaterialInfo {
  Engine::Ref<Engine::Texture> _overrideTexture;
  Engine::Ref<EvoMaterialInfoData> ColorPreset;
  Engine::Ref<Engine::Material> Material, LevelMaterial;

  Engine::Ref<Engine::Texture> GetTexture() const;  // its own, else the preset's
  RECORD(EvoMaterialInfo)
};
struct EvoMaterialSourceList {
  std::string Name;
  std::vector<EvoMaterialInfo> Sources;
  RECORD(EvoMaterialSourceList)
};

// The record that it finds stays the asset's; null: none.
class EvoMaterialInfoDataSource : public BaseIndexedDataSource<const EvoMaterialInfo*> {
 public:
  // A colour of the preset that belongs to a value; no source, entry or colour: none.
  static std::optional<Engine::Color> FindColor(const Engine::Ref<EvoMaterialInfoDataSource>& source,
                                                const Engine::Any& value, int32_t colorIndex);
  DESCRIBED(EvoMaterialInfoDataSource)
};

// Selects an entry of the first list by a number, counted from 1, or by list and entry, both counted from 0. Lower
// numbers give the first entry.
class IndexedEvoMaterialData : public EvoMaterialInfoDataSource {
 public:
  std::vector<EvoMaterialSourceList> SourcesList;

  const EvoMaterialInfo* GetData(const Engine::Any& value) const override;
  const EvoMaterialInfo* GetDataWithOneIndex(int32_t index) const;
  const EvoMaterialInfo* TryGetDataWithTwoIndexes(Indexed2DValue indexes) const;
  DESCRIBED(IndexedEvoMaterialData)
};

}  // namespace Quib
