/*
 * Loads pictures for screens and remembers in _handles which caller and binding each one was
 * requested for. A new request first unloads the other pictures of the same binding, then shows
 * the loading state, and the callback fills the binding later. An entry keeps its texture until it
 * is cleared by path and caller, by a change of path, or because its caller is gone. A failed
 * download removes its own entry.
 */
#include "source/Common/Downloads/DownloadableAssetHelper.h"

#include <algorithm>

#include "engine/core/Frame.h"
#include "engine/scene/Component.h"
#include "source/Common/Downloads/DownloadableAssetSystem.h"

namespace Quib {

using Texture = DownloadableAssetHelper::Texture;

struct ShownDownload {
  std::string ImagePath;
  Engine::Ref<Engine::Component> Caller;
  // The address of the binding, used only to compare and not to reach it.
  const void* RawImage;
  DownloadableAssetRef<Texture> Handle;
};
static std::vector<ShownDownload> _handles;
static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] { _handles.clear(); });

template <class F>
static void ClearHandles(F isMeant) {
  // Unloading comes before the entry is erased, because dropping the handle alone wouldn't destroy
  // its texture.
  std::erase_if(_handles, [&](ShownDownload& shown) {
    if (!isMeant(shown)) return false;
    DownloadableAssetHelper::Clear(shown.Handle);
    return true;
  });
}

void DownloadableAssetHelper::LoadTextureFromUrl(const std::string& imageUrl, Engine::Callback<void(Texture)> callback,
                                                 DownloadableAssetRef<Texture>& handle) {
  if (imageUrl.empty()) {
    callback({});
    return;
  }
  // The handle is set before the callback can run, since that happens in a later frame.
  handle = DownloadableAssetSystem::Instance().LoadAsset<Texture>(
      imageUrl, DownloadableAssetConversion::ToTexture2D(),
      [callback](const DownloadableAssetRef<Texture>& asset) { callback(asset->Asset()); });
}

void DownloadableAssetHelper::DownloadAndFillRawImage(const std::string& imagePath,
                                                      const Engine::Ref<Engine::Component>& caller,
                                                      PropertyBinding<RawImageBindingSetup>& rawImage,
                                                      PropertyBinding<Texture>* texture2D) {
  if (!caller) return;
  // A picture that was requested earlier could arrive late and replace the new one.
  ClearHandles([&](const ShownDownload& shown) {
    return shown.RawImage == &rawImage && shown.Caller == caller && shown.ImagePath != imagePath;
  });
  if (imagePath.empty()) {
    rawImage = RawImageBindingSetup::Off;
    return;
  }
  // The picture is already loading or shown for this caller, so screens can repeat the call
  // without starting another download.
  bool isKnown = std::ranges::any_of(
      _handles, [&](const ShownDownload& shown) { return shown.ImagePath == imagePath && shown.Caller == caller; });
  if (isKnown) return;
  rawImage = RawImageBindingSetup::Loading;
  // The bindings are captured by reference, so the callback is bound below to the caller that owns
  // them.
  auto show = [&rawImage, texture2D](const DownloadableAssetRef<Texture>& asset) {
    // A cancelled request calls back with an empty asset.
    if (!asset->Asset()) return;
    rawImage = RawImageBindingSetup{ERawImageBindingState::On, asset->Asset()};
    if (texture2D) *texture2D = asset->Asset();
  };
  // Path and caller are captured by value, as this runs long after the call has returned.
  auto forget = [imagePath, caller] { ClearHandle(imagePath, caller); };  // so that the next call tries again
  // LoadAsset never calls back at once, so the entry is in the list before `forget` could look for
  // it.
  _handles.push_back(
      {imagePath, caller, &rawImage,
       DownloadableAssetSystem::Instance().LoadAsset<Texture>(imagePath, DownloadableAssetConversion::ToTexture2D(),
                                                              Engine::Bind(caller.Get(), show), forget)});
}

void DownloadableAssetHelper::ClearHandle(const std::string& imagePath, const Engine::Ref<Engine::Component>& caller) {
  ClearHandles([&](const ShownDownload& shown) { return shown.ImagePath == imagePath && shown.Caller == caller; });
}

void DownloadableAssetHelper::ClearAllDestroyed() {
  ClearHandles([](const ShownDownload& shown) { return !shown.Caller; });
}

}  // namespace Quib
