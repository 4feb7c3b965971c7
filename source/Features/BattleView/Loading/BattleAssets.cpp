#include "source/Features/BattleView/Loading/BattleAssets.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"

namespace Quib {

BattleAssets::~BattleAssets() {
  for (const auto& handle : _handles) handle->Unload();
}

BattleAssets::Loading BattleAssets::LoadObject(const std::string& path) {
  const auto [load, isNew] = _loads.try_emplace(path);
  if (!isNew) return load->second;
  Loading loading = load->second;
  _handles.push_back(AssetBundleLoadFacade::AssetLoader().LoadAsset(
      path, Engine::Bind(this, [loading, path](const AssetHandleRef& handle) mutable {
        const auto asset = handle ? handle->Asset() : Engine::Ref<Engine::Object>();
        if (!asset) Engine::Log::Error("The battle continues without '" + path + "', which can't be loaded.");
        loading.Finish(asset);
      })));
  Morvent::EventProxy::StartCoroutine(GiveUpInTime(loading, path));
  return loading;
}

Engine::Routine BattleAssets::GiveUpInTime(Loading loading, std::string path) {
  co_await Engine::RealSeconds(Patience);
  if (loading.IsDone()) co_return;
  Engine::Log::Error("The battle continues without '" + path + "', which isn't loaded in time.");
  loading.Finish(nullptr);
}

void BattleAssets::ReportWrongKind(const std::string& path, const std::type_info& wanted) {
  Engine::Log::Error("The battle continues without '" + path + "', which isn't of the type " +
                     Engine::TypeName(wanted) + ".");
}

}  // namespace Quib
