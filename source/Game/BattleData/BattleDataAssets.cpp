/*
 * Fetches the two bundles from the AssetBundleManager at each use, and carries work from other
 * threads over to the main thread.
 */
#include "source/Game/BattleData/BattleDataAssets.h"

#include <future>

#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "source/Common/Assets/AssetBundleManager.h"

namespace Quib {

Engine::Ref<Engine::Bundle> BattleDataAssets::StatsBundle() {
  return AssetBundleManager::Instance().GetOrLoadStatsBundle();
}
Engine::Ref<Engine::Bundle> BattleDataAssets::SkillBundle() {
  return AssetBundleManager::Instance().GetOrLoadSkillBundle();
}

void BattleDataAssets::RunOnMainThreadAndWait(const std::function<void()>& work) {
  // On the main thread, waiting for a queued task would block the thread that has to run it.
  if (Engine::IsMainThread()) return work();
  auto task = std::make_shared<std::packaged_task<void()>>(work);
  std::future<void> end = task->get_future();
  Engine::RunOnMainThread([task] { (*task)(); });
  task.reset();  // else `end` would wait forever if the application ended before the task could run
  try {
    // Also rethrows here what the work itself has thrown.
    end.get();
  } catch (const std::future_error&) { throw Engine::CancelledError("The application has ended."); }
}

}  // namespace Quib
