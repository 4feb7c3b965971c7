/*
 * Waits for the downloaded content, builds the two controllers from it, and turns the player's
 * steps into analytics events. Initialize starts the coroutine GetModels, which ends with the
 * status Ready or Error; AfterInitialize uses the groups controller and therefore needs the Ready
 * outcome. The request methods share _times, where a step's name leads to its begin, the end of
 * each moment and whether it is completed. All those times come from Now, so they can be compared
 * with each other. RequestTutorialCompletion is the one call here that goes to the server, and
 * success is remembered on the device.
 */
#include "source/Features/Tutorial/TutorialServiceOnline.h"

#include "engine/core/DateTime.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/endpoints/engagement.h"
#include "source/Common/Content/OnlineTutorialContentManager.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Tutorial/TutorialModelsContent.h"
#include "source/Game/Analytics/AnalyticsEvents.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GITutorialConfig.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"

namespace Quib {

using Preferences = PlayerPrefsPersistenceService;

static const ClientServices::Entry<TutorialServiceOnline> _entry(6);

TutorialServiceOnline::TutorialServiceOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                                             Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent),
      _gameItemService(std::move(gameItemService)),
      _inventoryService(std::move(inventoryService)) {}

// ---- Initialization

void TutorialServiceOnline::Initialize() {
  // Only the time until StartCoroutine returns is measured. What the coroutine does later, such as
  // waiting for a download, isn't part of the number that AfterInitialize reports.
  const double begin = Engine::Time::Real();
  Morvent::EventProxy::StartCoroutine(GetModels());
  _initializeTime = Engine::Time::Real() - begin;
}

Engine::Routine TutorialServiceOnline::GetModels() {
  const auto content = QuibStaticContentManager::Instance().GetManager<OnlineTutorialContentManager>();
  co_await Engine::Until([content] { return content->IsUpToDate(); });
  // Must come after the wait, because until the content is up to date the disk may hold an older
  // version or none.
  const auto models = TutorialModelsContent::LoadContentFromDisk();
  if (!models) {
    QuibStaticContentManager::Instance()
        .DeleteVersionFile<OnlineTutorialContentManager>();  // so that the next start downloads the content again
    Status = EStatus::Error;
    NotifyCriticalError(*ServiceErrorFactory::GetClientServiceError(
        EServiceErrorGroup::Tutorial, EClientErrorType::InvalidTutorialStep, "The tutorial's content is missing."));
    co_return;
  }
  _ftueLoadedVersion = models->TutorialVersion;
  // The order matters: the markers controller gets a reference to the groups controller, and the
  // status becomes Ready last, so whoever sees Ready finds both controllers.
  _tutorialGroupsController = std::make_unique<TutorialGroupsController>(*models, *this);
  _tutorialMarkersController = std::make_unique<TutorialMarkersController>(*models, *_tutorialGroupsController);
  Status = EStatus::Ready;
}

void TutorialServiceOnline::AfterInitialize() {
  AnalyticsManager::Instance().AddTutorialServiceInitialization(true, int64_t(_initializeTime * 1000),
                                                                Engine::Time::Utc().Ticks / 10'000 % 1000);
  // Either sign is enough: the item in the player's inventory, or the flag that
  // RequestTutorialCompletion saves after a success. If both are missing although the first
  // tutorial has been played, the request is sent now.
  const bool hasReported =
      OnRailsTutorialCompleted() || Preferences::GetBool(EPersistentDataKey::FtueMarkedAsCompletedInBackend);
  if (!hasReported && _tutorialGroupsController->HasCompletedOnRails()) RequestTutorialCompletion({});
}

// ---- Queries

bool TutorialServiceOnline::OnRailsTutorialCompleted() const {
  // Without an inventory service the answer is false, the same as for a player who lacks the item.
  return _inventoryService && _inventoryService->HasFtueCompletedItem;
}
Engine::Ref<TutorialGroupsController> TutorialServiceOnline::GetGroupsController() const {
  return _tutorialGroupsController.get();
}
Engine::Ref<TutorialMarkersController> TutorialServiceOnline::GetMarkersController() const {
  return _tutorialMarkersController.get();
}

// Only the first tutorial config in the catalogue counts. If there is none, or it has another
// class, no stage belongs to the tutorial.
bool TutorialServiceOnline::IsFtueStage(const std::string& stageId) const {
  const auto& configs = _gameItemService->GetGameItemsByType(GameItemType::TutorialConfig);
  const auto config = configs.empty() ? nullptr : std::dynamic_pointer_cast<GITutorialConfig>(configs.front());
  if (!config) return false;
  const std::vector<std::string>& stages = config->CompletedStageIds();
  return std::ranges::find(stages, stageId) != stages.end();
}

// ---- Steps

// The server's time is read only once, because recorded responses set other times: a step could begin in one of them
// and end in the other.
int64_t TutorialServiceOnline::Now() {
  const auto played = int64_t(Engine::Time::Real() * 1000);
  // Stores the difference between the two clocks. With a server time of 1,000,000 after 5,000 ms
  // of play, _clockBegin is 995,000; at 8,000 ms the result is 1,003,000, without asking the
  // server again.
  if (!_clockBegin) _clockBegin = _parent.Get<GlobalTimeService>()->ServerTime() - played;
  return *_clockBegin + played;
}

void TutorialServiceOnline::RequestTutorialStepStart(const Step& step) {
  // Creates the entry if the step is new. Starting a step again replaces its begin, but keeps the
  // recorded ends and the completed mark.
  _times[step->TutorialStep].BeginTime = Now();
  AnalyticsManager::Instance().TrackStartTutorialStepRequest(0, "StartTutorialStep", _ftueLoadedVersion);
}

// The index counts the step's moments from 0. A step without configurations is treated as having
// one moment, so index 0 is valid for it, too.
void TutorialServiceOnline::RequestTutorialStepComplete(const Step& step, int32_t index, bool isSkipping) {
  StepTimes& times = _times[step->TutorialStep];
  const size_t moments = step->StepData.Configurations.size(), moment = size_t(index);
  // New slots hold 0, and the begin below relies on that: if the tutorial resumed at index 2, the
  // end at index 1 is still 0, and the larger value is the step's own begin.
  times.EndTimes.resize(std::max<size_t>(1, moments));
  // An index outside the step's moments, even a negative one, throws here instead of writing past
  // the end.
  const int64_t now = times.EndTimes.at(moment) = Now();
  // A skipped moment gets a duration of zero: its begin can't be earlier than the step's, which is
  // now.
  if (isSkipping) times.BeginTime = now;
  // Only the last moment completes the step: of three moments, index 2 gives 3 == 3. A step that
  // was completed once stays so when an earlier moment is reported again.
  times.Completed |= moment + 1 == times.EndTimes.size();

  // After a restart the tutorial may have resumed in the middle of the step.
  const int64_t begin = moment == 0 ? times.BeginTime : std::max(times.BeginTime, times.EndTimes[moment - 1]);
  // Padded to two digits for the event's step: key 12 gives "12.01" at index 0 and "12.10" at
  // index 9. The step's name gets the unpadded number, and only if there are several moments.
  const std::string number = std::to_string(moment + 1);
  AnalyticsManager::Instance().TrackCompleteTutorialEvent(
      {.Step = std::to_string(step->Key) + (number.size() < 2 ? ".0" : ".") + number,
       .StepName = step->TutorialStep + (moments > 1 ? "_" + number : ""),
       .StepDescription = step->TutorialStep,
       .Version = _ftueLoadedVersion,
       .StepType = int32_t(step->StepType),
       .StartTime = begin,
       .EndTime = now,
       .IsContextual = step->StepType == ETutorialStepType::Contextual,
       .IsSkipped = isSkipping});
}

// The step is passed by value on purpose: if a caller handed over CurrentStep by reference, the
// loop would compare it with itself and never end.
void TutorialServiceOnline::RequestTutorialStepSkip(Step step, Done skipped) {
  const auto moments = int32_t(std::max<size_t>(1, step->StepData.Configurations.size()));
  // Every moment is reported, including those that the player has already finished, whose end
  // times are overwritten.
  for (int32_t i = 0; i < moments; ++i) RequestTutorialStepComplete(step, i, true);
  while (_tutorialGroupsController->CurrentStep == step) _tutorialGroupsController->AdvanceTutorial();
  // Called after the tutorial has left the step, so the callback already sees the next one.
  skipped();
}

// Looks the step up without creating an entry; a step that was never started or reported isn't
// completed.
bool TutorialServiceOnline::IsStepCompleted(const TutorialStepEntry& step) const {
  const auto times = _times.find(step.TutorialStep);
  return times != _times.end() && times->second.Completed;
}

// ---- Completing the tutorial

void TutorialServiceOnline::RequestTutorialCompletion(Done callback) {
  // The flag is set and saved before the callback runs, so whatever the callback does, the success
  // is already recorded.
  Call<Client::MarkAsComplete>({.Group = EServiceErrorGroup::Tutorial, .Priority = RequestQueue::Immediate},
                               [callback = std::move(callback)] {
                                 Preferences::SetBool(EPersistentDataKey::FtueMarkedAsCompletedInBackend, true);
                                 Preferences::Save();
                                 callback();
                               });
}

}  // namespace Quib
