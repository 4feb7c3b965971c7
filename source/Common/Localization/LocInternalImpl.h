#pragma once

#include <memory>
#include <string>
#include <unordered_set>
#include <vector>

#include "source/Common/Localization/BaseLocaleImpl.h"
#include "source/Common/Localization/ILocalizationContentManager.h"
#include "source/Common/Localization/LocaleTable.h"

namespace Quib {

// Reads the tables of texts on the device. Each table is read on a worker once the updates of it and of all previous
// ones have ended. The first table is enough to start with. A newer version that arrives later is read, too, and has
// priority. Texts in the player's language have priority over those in another language, which are used if the server
// lacks the player's.
class LocInternalImpl : public BaseLocaleImpl {
 public:
  using Managers = std::vector<Engine::Ref<ILocalizationContentManager>>;
  explicit LocInternalImpl(const Managers& managers);

  const LanguageConfig& CurrentLanguage() const override;
  std::string_view GetLocalizedString(std::string_view key [[clang::lifetimebound]]) const override;
  bool HasLocalizedString(std::string_view key) const override { return Find(key) != nullptr; }

 private:
  struct Table {
    std::shared_ptr<const LocaleTable> Texts;
    bool IsInPlayersLanguage = false;
  };
  struct ManagersReadContentProgress {
    Engine::Ref<ILocalizationContentManager> Manager;
    bool IsReadyToRead = false, DoneReading = false;
    bool IsNew = false;         // the requested version; otherwise the one from before
    std::vector<Table> Tables;  // the newest last; the old ones stay, their texts may be in use
  };

  void HandleMatched(IStaticContentManager& manager, const MatchVersionEventArgs& args);
  void HandleUpdated(IStaticContentManager& manager, const UpdateFilesEventArgs& args);
  void HandleReady(const IStaticContentManager& manager, bool isNew);
  void ReadNext();
  bool HasToBeRead(const ManagersReadContentProgress& progress);
  void Read(ManagersReadContentProgress& progress);
  void HandleRead(ManagersReadContentProgress& progress, Table table);
  void ContinueWithoutTexts();
  const std::string_view* Find(std::string_view key) const;

  std::vector<ManagersReadContentProgress> _progress;  // by priority
  std::unordered_set<std::string> _versionsRead;
  bool _isReading = false;
};

}  // namespace Quib
