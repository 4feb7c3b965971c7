#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogViewModel.h"

#include <algorithm>

#include "engine/ui/ScrollView.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsWarLogViewModel, ViewModel, IsLoadingList, IsEmpty, TitleInvasionNumber, WarLogs, _scrollView,
         OnCloseAllianceWarsWarLogScreen);

void AllianceWarsWarLogViewModel::OnShow() {
  ViewModel::OnShow();
  WarLogs = _warLogEntries = {};
  if (_scrollView) _scrollView->SetPlace({0, 1});
  IsEmpty = false;
  UpdateTitle();
  const auto wars = The<AllianceWarsFacade>();
  wars->OnWarLogUpdatedEvent.Add(Engine::Bind<&AllianceWarsWarLogViewModel::OnWarLogUpdatedCallback>(this));
  wars->UpdateWarLog();
}

void AllianceWarsWarLogViewModel::OnHide() {
  The<AllianceWarsFacade>()->OnWarLogUpdatedEvent.Remove(
      Engine::Bind<&AllianceWarsWarLogViewModel::OnWarLogUpdatedCallback>(this));
  _warLogEntries.clear();
  ViewModel::OnHide();
}

void AllianceWarsWarLogViewModel::UpdateTitle() {
  TitleInvasionNumber =
      Localized("alliance_wars_label_warlog") + " - " +
      Localized(AllianceWarsEventData::GetPhaseLabelLocalizationKey(The<AllianceWarsFacade>()->GetWarPhase()));
}

// ---- The lines

void AllianceWarsWarLogViewModel::OnWarLogUpdatedCallback(const Entries& newest) {
  UpdateTitle();
  IsEmpty = newest.empty() && _warLogEntries.empty();
  const int64_t last = _warLogEntries.empty() ? INT64_MIN : _warLogEntries.front()->Date;
  const auto notNewer = std::ranges::find_if(newest, [last](const auto& entry) { return entry->Date <= last; });
  // Several lines may have the same millisecond. Their number shows how many are new: the newer ones come first.
  const auto countOf = [last](const Entries& lines) {
    return std::ranges::count_if(lines, [last](const auto& entry) { return entry->Date == last; });
  };
  const auto firstKnown = notNewer + std::max<ptrdiff_t>(0, countOf(newest) - countOf(_warLogEntries));
  if (firstKnown == newest.begin()) return;              // nothing new
  if (notNewer == newest.end()) _warLogEntries.clear();  // so many new lines that some may be missing in between
  _warLogEntries.insert(_warLogEntries.begin(), newest.begin(), firstKnown);
  WarLogs = _warLogEntries;
}

void AllianceWarsWarLogViewModel::LoadNextPage() {
  if (IsLoadingList || _warLogEntries.empty()) return;
  const auto last = _warLogEntries.back();
  const auto addPage = [this, last, wheel = GuardFlag(IsLoadingList)](const Entries& page) {
    if (!_warLogEntries.empty() && _warLogEntries.back() == last) AddOlder(page);
  };
  The<AllianceWarsFacade>()->GetOlderWarLog(last->Date, Engine::Bind(this, addPage));
}

void AllianceWarsWarLogViewModel::AddOlder(const Entries& page) {
  if (page.empty()) return;
  _warLogEntries.insert(_warLogEntries.end(), page.begin(), page.end());
  WarLogs = _warLogEntries;
}

void AllianceWarsWarLogViewModel::OnCloseAllianceWarsWarLogScreen() { ClosePopup(*this); }

}  // namespace Quib
