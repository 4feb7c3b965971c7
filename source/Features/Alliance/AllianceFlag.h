#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/Alliance/AllianceFlagPaletteAsset.h"

namespace Quib {

struct AllianceFlagSourceAndPaletteAssetIds;

// An alliance's flag: its emblem and its colours, which it keeps loaded. If several flags are requested, only the last
// one is reported.
class AllianceFlag : public Engine::Object {
 public:
  // Null until they are loaded, or if they can't be.
  Engine::Ref<Engine::Texture> Emblem;
  Engine::Ref<AllianceFlagPaletteAsset> Palette;

  ~AllianceFlag() override { Clear(); }
  // `loaded` is called as soon as both assets are loaded or have failed. The small emblem is for lists.
  void Load(const AllianceFlagSourceAndPaletteAssetIds& ids, Engine::Callback<void()> loaded, bool isSmall = false);
  void Clear();

 private:
  void ApplyEmblem(const AssetHandleRef& handle);
  void ApplyPalette(const AssetHandleRef& handle);
  void NotifyWhenComplete();

  Engine::Callback<void()> _loaded;
  AssetHandleRef _emblemHandle, _paletteHandle;
  int32_t _missing = 0;  // assets that are still loading
};

}  // namespace Quib
