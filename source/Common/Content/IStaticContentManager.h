#pragma once

#include <string>

#include "engine/core/Callback.h"

namespace Quib {

namespace Client {
struct TGetGameContentVersionConfigResponse;  // protocol/content_versions.h
}

// After this many seconds without data, a download has failed. Tests use less.
inline float ContentStallSeconds = 30;

// Where the versions of some content are on the delivery network, and which of them the server wants on this device.
struct DefaultStaticContentCdnConfig {
  std::string CdnBasePath, Version;
  static const DefaultStaticContentCdnConfig Empty;
  bool operator==(const DefaultStaticContentCdnConfig&) const = default;
};
inline const DefaultStaticContentCdnConfig DefaultStaticContentCdnConfig::Empty{};
using IStaticContentCdnConfig = DefaultStaticContentCdnConfig;

struct InitializationEventArgs {
  bool Success = false;
  static const InitializationEventArgs Succeded;
};
struct MatchVersionEventArgs {
  bool Success = false;         // the check itself worked
  bool MatchesVersion = false;  // nothing needs to be fetched
  static const MatchVersionEventArgs Succeded;
};
struct UpdateFilesEventArgs {
  bool Success = false;
  bool IsRequired = false;  // then its failure is one of the whole update
  static const UpdateFilesEventArgs Succeded;
};
inline const InitializationEventArgs InitializationEventArgs::Succeded{true};
inline const MatchVersionEventArgs MatchVersionEventArgs::Succeded{true, true};
inline const UpdateFilesEventArgs UpdateFilesEventArgs::Succeded{true, true};

// Keeps one kind of content on the device up to date. `Initialize`, `MatchVersion` and `UpdateFiles` report once for
// each accepted call, before they return or in a later frame. So add your listener first.
class IStaticContentManager : public Engine::Object {
 public:
  Engine::Event<IStaticContentManager&, const InitializationEventArgs&> InitializationFinished;
  Engine::Event<IStaticContentManager&, const MatchVersionEventArgs&> MatchVersionFinished;
  Engine::Event<IStaticContentManager&, const UpdateFilesEventArgs&> UpdateFilesFinished;

  virtual const std::string& Version() const = 0;  // that the server wants
  virtual void SetVersion(const std::string& version) = 0;
  virtual const std::string& ContentFolder() const = 0;
  virtual bool IsEssentialManager() const = 0;  // an update during play restarts the game
  virtual bool IsRequiredManager() const = 0;
  virtual bool IsInitialized() const = 0;
  virtual bool IsUpToDate() const = 0;

  // Prepares the content that is already on the device.
  virtual void Initialize() = 0;
  // This content's part of the server's response.
  virtual IStaticContentCdnConfig GetConfig(const Client::TGetGameContentVersionConfigResponse& response) = 0;
  virtual void MatchVersion(const IStaticContentCdnConfig& cdnConfig) = 0;
  virtual void UpdateFiles(const IStaticContentCdnConfig& cdnConfig) = 0;
};

}  // namespace Quib
