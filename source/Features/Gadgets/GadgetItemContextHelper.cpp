#include "source/Features/Gadgets/GadgetItemContextHelper.h"

#include "engine/render/Texture.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/Gadgets/GadgetsConstants.h"

namespace Quib {

void GadgetItemContextHelper::LoadAtlasesAsync(AssetHandleRef& frameAssetHandle, AssetHandleRef& primaryStatIconHandle,
                                               AtlasesLoaded atlasesLoaded) {
  auto isLoaded = [](const AssetHandleRef& handle) { return handle && handle->Asset(); };
  if (isLoaded(frameAssetHandle) && isLoaded(primaryStatIconHandle)) {
    return atlasesLoaded(frameAssetHandle->Asset().As<Engine::Atlas>(),
                         primaryStatIconHandle->Asset().As<Engine::Atlas>());
  }
  struct Pair {
    Engine::Ref<Engine::Atlas> Frames, Stats;
    int32_t Missing = 2;
  };
  auto pair = std::make_shared<Pair>();
  auto load = [&](AssetHandleRef& handle, const char* path, Engine::Ref<Engine::Atlas> Pair::* place) {
    AssetHandleHelper::Clear(handle);
    handle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
        path, [pair, place, atlasesLoaded](const AssetHandleRef& loaded) {
          (*pair).*place = loaded->Asset().As<Engine::Atlas>();
          if (--pair->Missing == 0) atlasesLoaded(pair->Frames, pair->Stats);
        });
  };
  load(frameAssetHandle, GadgetsConstants::RARITY_ATLAS, &Pair::Frames);
  load(primaryStatIconHandle, GadgetsConstants::PRIMARY_STAT_ARCHETYPE_ATLAS, &Pair::Stats);
}

}  // namespace Quib
