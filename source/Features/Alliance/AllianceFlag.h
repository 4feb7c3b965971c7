#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/Alliance/AllianceFlagPaletteAsset.h"

namespace Quib {

struct AllianceFlagSourceAndPaletteAssetIds;

// An alliance's flag, wherever one is shown: its emblem and its colours. They stay as long as this does, and only the
// flag that was asked for last is told.
class AllianceFlag : public Engine::Object {
 public:
  Engine::Ref<Engine::Texture> Emblem;  // this and the next: none where it can't be had
  Engine::Ref<AllianceFlagPaletteAsset> Palette;

  ~AllianceFlag() override { Clear(); }
  // `loaded` hears of it when it is known what there is of both. The small emblem is for lists.
  void Load(const AllianceFlagSourceAndPaletteAssetIds& ids, Engine::Callback<void()> loaded, bool isSmall = false);
  void Clear();

 private:
  void TakeEmblem(const AssetHandleRef& handle);
  void TakePalette(const AssetHandleRef& handle);
  void TellWhenComplete();

  Engine::Callback<void()> _loaded;
  AssetHandleRef _emblemHandle, _paletteHandle;
  int32_t _missing = 0;  // answers
};

}  // namespace Quib
