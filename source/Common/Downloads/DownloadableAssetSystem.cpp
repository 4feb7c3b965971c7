/*
 * Sets up the download queue with its folder and pass phrase, and corrects addresses before they
 * are queued. The pass phrase comes from the shipped configuration if that has one, else from the
 * preferences.
 */
#include "source/Common/Downloads/DownloadableAssetSystem.h"

#include "engine/assets/Resources.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "engine/files/Preferences.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"

namespace Quib {

DESCRIBE(DownloadableAssetConfiguration, Engine::DataAsset, CachePassPhrase);

static std::string CachePassPhrase() {
  auto configuration =
      Engine::Resources::LoadIfThere<DownloadableAssetConfiguration>("data/DownloadableAssetConfiguration");
  if (configuration && !configuration->CachePassPhrase.empty()) return configuration->CachePassPhrase;
  static constexpr const char* key = "downloadableAssetsPassPhrase";
  auto& preferences = Engine::Preferences::Protected();
  // Created once and then kept: with another phrase at the next start, stored files couldn't be
  // decrypted and would be downloaded again.
  if (!preferences.Has(key)) preferences.SetText(key, Engine::Hex(Engine::RandomBytes(16)));
  return *preferences.GetText(key);
}

DownloadableAssetSystem::DownloadableAssetSystem()
    : _assetLoadQueue(Engine::Device().DataFolder + "/temp/", CachePassPhrase()) {}

std::string DownloadableAssetSystem::Repaired(std::string assetUrl) {  // some lists have lost a slash
  static constexpr std::string_view broken = ".netliveops";
  // The search resumes at the replaced text, which no longer contains the broken form, so the loop
  // ends.
  for (size_t at = 0; (at = assetUrl.find(broken, at)) != std::string::npos;) {
    assetUrl.replace(at, broken.size(), ".net/liveops");
  }
  return assetUrl;
}

void DownloadableAssetSystem::Reset() {
  // Comes first, so that requests of destroyed callers have lost their callbacks when Clear
  // cancels the queue.
  DownloadableAssetHelper::ClearAllDestroyed();
  _assetLoadQueue.Clear();
}

}  // namespace Quib
