#pragma once

#include <map>

#include "engine/core/Log.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// The files of a battle. Each is loaded once and stays until the battle ends. An empty result means that the file can't
// be used; the log says why.
//   const auto skill = co_await _assets.Load<SkillImplNew>(path);
class BattleAssets : public Engine::Object {
 public:
  static constexpr double Patience = 15;  // seconds; the loading screen waits no longer for a file

  ~BattleAssets() override;

  template <class T>
  Engine::Operation<Engine::Ref<T>> Load(const std::string& path) {
    Engine::Operation<Engine::Ref<T>> typed;
    LoadObject(path).WhenDone([typed, path](Engine::Ref<Engine::Object> loaded) mutable {
      const auto asset = loaded.As<T>();
      if (loaded && !asset) ReportWrongKind(path, typeid(T));
      typed.Finish(asset);
    });
    return typed;
  }

 private:
  using Loading = Engine::Operation<Engine::Ref<Engine::Object>>;
  Loading LoadObject(const std::string& path);
  Engine::Routine GiveUpInTime(Loading loading, std::string path);
  static void ReportWrongKind(const std::string& path, const std::type_info& wanted);

  std::map<std::string, Loading> _loads;
  std::vector<AssetHandleRef> _handles;
};

}  // namespace Quib
