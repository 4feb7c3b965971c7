/*
 * Collects the texts of all content managers and looks keys up in them. Events of the managers
 * mark their tables as ready, and ReadNext then reads one table at a time on a worker, from the
 * lowest priority up. HandleRead stores each result and starts the next read, and the first one
 * also ends the initialization. Tables are only ever added, so views of their texts stay valid.
 */
#include "source/Common/Localization/LocInternalImpl.h"

#include <algorithm>
#include <ranges>

#include "engine/core/Routine.h"
#include "engine/files/Files.h"
#include "source/Common/Localization/BaseLocalizationContentManager.h"
#include "source/Common/Localization/LanguageConfig.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

LocInternalImpl::LocInternalImpl(const Managers& managers) {
  for (const Engine::Ref<ILocalizationContentManager>& manager : managers) {
    manager->MatchVersionFinished.Add(Engine::Bind<&LocInternalImpl::HandleMatched>(this));
    manager->UpdateFilesFinished.Add(Engine::Bind<&LocInternalImpl::HandleUpdated>(this));
    _progress.push_back({manager});
  }
  // Has to come before the first read: Read keeps a reference to an element, so _progress must not
  // be reordered or resized afterwards.
  std::ranges::sort(_progress, {}, [](const auto& progress) { return progress.Manager->Priority(); });
  for (const Engine::Ref<ILocalizationContentManager>& manager : managers) {
    if (manager->IsUpToDate()) HandleReady(*manager, true);
  }
  ReadNext();
}

// ---- Reading

void LocInternalImpl::HandleMatched(IStaticContentManager& manager, const MatchVersionEventArgs& args) {
  // A successful match with another version means that files are still to come, and HandleUpdated
  // takes over. If the match failed, the old files have to do.
  bool isFetched = args.Success && !args.MatchesVersion;
  if (!isFetched) HandleReady(manager, args.Success);
}

void LocInternalImpl::HandleUpdated(IStaticContentManager& manager, const UpdateFilesEventArgs& args) {
  if (args.Success) _versionsRead.erase(manager.Version());  // the texts that were read for this version were older
  HandleReady(manager, args.Success);
}

// Outdated texts are still better than none.
void LocInternalImpl::HandleReady(const IStaticContentManager& manager, bool isNew) {
  auto progress = std::ranges::find_if(_progress, [&](const auto& known) { return known.Manager.Get() == &manager; });
  // A failed update changes nothing for a manager that already has a table.
  if (progress == _progress.end() || (!isNew && !progress->Tables.empty())) return;
  progress->IsReadyToRead = true;
  progress->IsNew = isNew;
  progress->DoneReading = false;
  ReadNext();
}

void LocInternalImpl::ReadNext() {
  if (_isReading) return;
  for (ManagersReadContentProgress& progress : _progress) {
    if (progress.DoneReading) continue;
    // A table that isn't ready holds up all those of higher priority, even if they are ready.
    if (!progress.IsReadyToRead) return;
    // Set before the read starts, not after it: if HandleReady clears it during the read, the next
    // call reads this manager again.
    progress.DoneReading = true;  // unless another version comes meanwhile
    if (HasToBeRead(progress)) return Read(progress);
  }
  if (!Initialized()) Engine::RunOnMainThread(Engine::Bind<&LocInternalImpl::ContinueWithoutTexts>(this), true);
}

// Two tables of one version are the same texts, but what the device has of the second one may be older.
bool LocInternalImpl::HasToBeRead(const ManagersReadContentProgress& progress) {
  const std::string& version = progress.Manager->Version();
  if (version.empty() || !Engine::Files::Exists(progress.Manager->GetLocalizationFile())) return false;
  const ManagersReadContentProgress& first = _progress.front();
  if (&progress != &first && !first.Tables.empty() && first.Manager->Version() == version) return false;
  // For a new version this also records it, so a second call for the same version returns false.
  // An old version is only checked, not recorded.
  return progress.IsNew ? _versionsRead.insert(version).second : !_versionsRead.contains(version);
}

void LocInternalImpl::Read(ManagersReadContentProgress& progress) {
  _isReading = true;
  const bool isPlayers = progress.Manager->Language() == BaseLocalizationContentManager::GetLanguage();
  // The worker gets copies of the path and the flag, so it doesn't touch the manager.
  auto read = [path = progress.Manager->GetLocalizationFile(), isPlayers]() -> Table {
    return {std::make_shared<LocaleTable>(Engine::Files::ReadText(path)), isPlayers};
  };
  Engine::RunInBackground(read).WhenDone(
      Engine::Bind(this, [this, &progress](Table table) { HandleRead(progress, std::move(table)); }));
}

void LocInternalImpl::HandleRead(ManagersReadContentProgress& progress, Table table) {
  // Has to be cleared first, or ReadNext would return at once.
  _isReading = false;
  if (table.Texts) progress.Tables.push_back(std::move(table));
  ReadNext();
  NotifyInitializationFinished();
}

void LocInternalImpl::ContinueWithoutTexts() {
  // ReadNext may have scheduled this after the last table, just before HandleRead ended the
  // initialization. A read may also have begun since.
  if (Initialized() || _isReading) return;
  QuibDebug::LogError("No table of texts could be read. The game shows their keys.");
  NotifyInitializationFinished();
}

// ---- Texts

const LanguageConfig& LocInternalImpl::CurrentLanguage() const {
  return _progress.empty() ? LanguageConfig::English : _progress[0].Manager->Language();
}

const std::string_view* LocInternalImpl::Find(std::string_view key) const {
  // Language counts more than priority: a table in the player's language with priority 1 beats one
  // in another language with priority 5. Within a language, the highest priority and then the
  // newest table is asked first.
  for (const bool isPlayers : {true, false}) {
    for (const ManagersReadContentProgress& progress : std::views::reverse(_progress)) {
      for (const Table& table : std::views::reverse(progress.Tables)) {
        const std::string_view* text = table.IsInPlayersLanguage == isPlayers ? table.Texts->Find(key) : nullptr;
        if (text) return text;
      }
    }
  }
  return nullptr;
}

std::string_view LocInternalImpl::GetLocalizedString(std::string_view key) const {
  const std::string_view* text = Find(key);
  return text ? *text : key;
}

}  // namespace Quib
