/*
 * Takes part in the content update without loading anything: the state queries answer with
 * constants, and each step reports success at once. Its real work is GetConfig, which must have
 * found a path before BattleHistoryCdnPath returns one.
 */
#pragma once

#include "source/Common/Content/IStaticContentManager.h"

namespace Quib {

// Has no content of its own. Stores the server's address for recorded arena battles.
class ArenaBattleHistoryManager : public virtual IStaticContentManager {
 public:
  const std::string& BattleHistoryCdnPath() const { return _battleHistoryCdnPath; }

  const std::string& Version() const override { return _version; }
  void SetVersion(const std::string& version) override { _version = version; }
  const std::string& ContentFolder() const override { return _contentFolder; }
  bool IsEssentialManager() const override { return false; }
  bool IsRequiredManager() const override { return true; }
  bool IsInitialized() const override { return true; }
  bool IsUpToDate() const override { return true; }

  // The event is raised during the call, so handlers must be added before it; later ones would
  // miss it. The same holds for MatchVersion and UpdateFiles.
  void Initialize() override { InitializationFinished.Raise(*this, InitializationEventArgs::Succeded); }
  IStaticContentCdnConfig GetConfig(const Client::TGetGameContentVersionConfigResponse& response) override;
  void MatchVersion(const IStaticContentCdnConfig&) override {
    MatchVersionFinished.Raise(*this, MatchVersionEventArgs::Succeded);
  }
  void UpdateFiles(const IStaticContentCdnConfig&) override {
    UpdateFilesFinished.Raise(*this, UpdateFilesEventArgs::Succeded);
  }

 private:
  std::string _battleHistoryCdnPath, _version, _contentFolder;
};

}  // namespace Quib
