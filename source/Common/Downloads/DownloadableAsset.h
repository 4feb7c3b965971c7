#pragma once

#include <memory>
#include <string>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Engine {
struct Texture;
}

namespace Quib {

// Converts a download to a T. Throws if it isn't one.
template <class T>
struct IDownloadableAssetConversion {
  virtual ~IDownloadableAssetConversion() = default;
  virtual T Convert(const Engine::Bytes& data) const = 0;
  virtual void Unload(const T& asset) const = 0;
  virtual bool RequiresMainThread() const = 0;
};
struct DownloadableAssetConversion {
  static const IDownloadableAssetConversion<Engine::Ref<Engine::Texture>>& ToTexture2D();
};

// The handle of a requested download. The requester has to unload it.
template <class T>
struct IDownloadableAsset {
  virtual ~IDownloadableAsset() = default;
  virtual T Asset() const = 0;  // empty until the asset has arrived, and after Unload
  virtual void Unload() = 0;    // from then on the success callback isn't called
};
template <class T>
using DownloadableAssetRef = std::shared_ptr<IDownloadableAsset<T>>;
template <class T>
using DownloadableAssetCallback = Engine::Callback<void(const DownloadableAssetRef<T>&)>;

// A request as the queue sees it. Everything except the conversion runs on the main thread.
class DownloadableAsset {
 public:
  virtual ~DownloadableAsset() = default;
  bool IsError = false;
  virtual std::string AssetUrl() const = 0;  // empty once the asset is unloaded
  virtual bool RequiresMainThread() const = 0;
  virtual void Convert(const Engine::Bytes& data) = 0;
  virtual void Callback() = 0;
  virtual void Cancel() = 0;  // calls back without an asset
};

template <class T>
class TypedDownloadableAsset : public DownloadableAsset,
                               public IDownloadableAsset<T>,
                               public std::enable_shared_from_this<TypedDownloadableAsset<T>> {
 public:
  TypedDownloadableAsset(std::string assetUrl, const IDownloadableAssetConversion<T>& conversion,
                         DownloadableAssetCallback<T> callback, Engine::Callback<void()> errorCallback)
      : _assetUrl(std::move(assetUrl)),
        _conversion(conversion),
        _callback(std::move(callback)),
        _errorCallback(std::move(errorCallback)) {}

  std::string AssetUrl() const override { return _assetUrl; }
  T Asset() const override { return _asset; }
  bool RequiresMainThread() const override { return _conversion.RequiresMainThread(); }
  void Convert(const Engine::Bytes& data) override { _converted = _conversion.Convert(data); }
  void Callback() override {
    T converted = std::exchange(_converted, T());
    if (IsError) {
      _errorCallback();
    } else if (_isUnloaded) {
      _conversion.Unload(converted);
    } else {
      _asset = converted;
      _callback(this->shared_from_this());
    }
  }
  void Unload() override {
    if (std::exchange(_isUnloaded, true)) return;
    _conversion.Unload(_asset);
    _asset = T();
    _assetUrl.clear();
    _callback = {};
  }
  void Cancel() override {
    Callback();
    Unload();
  }

 private:
  std::string _assetUrl;
  const IDownloadableAssetConversion<T>& _conversion;
  DownloadableAssetCallback<T> _callback;
  Engine::Callback<void()> _errorCallback;
  T _asset{}, _converted{};  // a worker may set _converted while the asset is unloaded here
  bool _isUnloaded = false;
};

}  // namespace Quib
