#include "app/samples/game/TutorialRecording.h"

#include "app/samples/game/Authored.h"
#include "app/samples/game/ProductRewards.h"
#include "client/ThriftConvert.h"
#include "engine/core/Json.h"
#include "engine/files/Files.h"
#include "protocol/battle_finish.h"
#include "protocol/battle_parameters.h"
#include "protocol/campaign_operations.h"
#include "protocol/campaign_progress.h"
#include "protocol/endpoints/battle.h"
#include "protocol/endpoints/economy.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/endpoints/platform.h"
#include "protocol/energies.h"
#include "protocol/envelope.h"
#include "protocol/game_models.h"
#include "protocol/home_screen.h"
#include "protocol/odds_disclosure.h"
#include "protocol/quests.h"
#include "protocol/recipe_requests.h"
#include "protocol/recipe_responses.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Game/Services/CallListeners.h"

namespace Quib {

using namespace Client;

// ---- The recorded data

struct RecordedReply {
  std::vector<std::string> Steps;  // the steps that this reply belongs to
  int32_t Moment = 0;
  std::string Call;     // the name of its class
  Engine::Any Answer;   // the record, or the name of its file beside those of the server; none: an empty body
  Engine::Any Changes;  // what the call has changed, apart from the amounts
  std::map<std::string, int32_t> Brings;
  RECORD(RecordedReply)
};
struct RecordedTutorial {
  std::string Owner;                   // the owner of the crates in the replies
  std::vector<RecordedReply> Replies;  // in the order in which they are played
  RECORD(RecordedTutorial)
};
DESCRIBE(RecordedReply, void, Steps, Moment, Call, Answer, Changes, Brings);
DESCRIBE(RecordedTutorial, void, Owner, Replies);

// ---- The calls

struct RecordedCall {
  int32_t PathHash;
  std::unique_ptr<TBase> (*MakeResponse)();  // returns null if the call has no response
};
template <class TCall>
static RecordedCall CallOf() {
  using Answer = typename TCall::Response;
  const auto call = MakeCall<TCall>(std::shared_ptr<const typename TCall::SentRecord>());
  const int32_t hash = TutorialRequestManager::GetRequestPathHash(*call);
  if constexpr (std::same_as<Answer, TBase>) {
    return {hash, [] { return std::unique_ptr<TBase>(); }};
  } else {
    return {hash, []() -> std::unique_ptr<TBase> { return std::make_unique<Answer>(); }};
  }
}
template <class... TCall>
static std::map<std::string, RecordedCall> CallsOf() {
  return {{Engine::TypeName<TCall>(), CallOf<TCall>()}...};
}
static const std::map<std::string, RecordedCall>& Calls() {
  static const auto calls = CallsOf<BattleFinish, EvaluateLiveOpsEvents, GetProductRewardInfo, GetQuests, GetSlots,
                                    GetUpdatedCampaignInfo, GetUpdatedCampaignInfoList, ListGameEnergy, ListHashInfo,
                                    ListPlayerModels, ListSharedModels, ProcessOpenCrateRecipe, StartStageV3>();
  return calls;
}

// ---- The recording

namespace {
class Recorder {
 public:
  Recorder(const TutorialModelsContent& content, const RecordedTutorial& tutorial)
      : _content(content), _tutorial(tutorial), _owned(NewcomersItems()) {
    _recording.AccountId = tutorial.Owner;
    for (const RecordedReply& reply : tutorial.Replies) Change(reply.Brings, -1);
  }

  TutorialRequestData Record() {
    for (const TutorialStepEntry& step : _content.StepConfigList) {
      if (step.StepType == ETutorialStepType::Contextual || step.StepData.IsOnline) continue;
      _step = &step;
      AddInventory(0);
      AddProducts();
      for (const RecordedReply& reply : _tutorial.Replies) {
        if (std::ranges::find(reply.Steps, step.TutorialStep) != reply.Steps.end()) Add(reply);
      }
    }
    return std::move(_recording);
  }

 private:
  void Add(const RecordedReply& reply) {
    TResponseWrapper body;
    if (!reply.Changes.IsNone()) Samples::ReadRecord(reply.Changes, body);
    if (const auto response = Calls().at(reply.Call).MakeResponse()) {
      if (const auto* file = reply.Answer.As<std::string>()) {
        Samples::ReadAuthored(*file, *response);
      } else if (!reply.Answer.IsNone()) {
        Samples::ReadRecord(reply.Answer, *response);
      }
      body.ThriftResponseData = ThriftConvert::SerializeObject(*response);
    }
    if (!reply.Brings.empty()) *body.ModifiedPlayerModels = Change(reply.Brings, 1);
    Add(reply.Call, reply.Moment, body);
    if (!reply.Brings.empty()) AddInventory(reply.Moment + 1);
  }
  void AddInventory(int32_t moment) {
    TResponseWrapper body;
    body.ThriftResponseData = ThriftConvert::SerializeObject(_owned);
    Add(Engine::TypeName<ListPlayerModels>(), moment, body);
  }
  void AddProducts() {  // keyed by request, because offers request one product each
    for (const auto& [id, info] : Samples::ProductRewards(Samples::Authored<TListModelsResponse>("catalogue"))) {
      auto request = std::make_shared<TGetProductRewardInfoRequest>();
      request->ProductIdentifier = id;
      TGetProductRewardInfoResponse response;
      response.Info = info;
      TResponseWrapper body;
      body.ThriftResponseData = ThriftConvert::SerializeObject(response);
      Add(Engine::TypeName<GetProductRewardInfo>(), 0, body);
      _recording.TutorialRequests.back().DataHash = TutorialRequestManager::GetRequestDataHash(
          *MakeCall<GetProductRewardInfo>(std::shared_ptr<const TGetProductRewardInfoRequest>(request)));
    }
  }
  void Add(const std::string& call, int32_t moment, const TResponseWrapper& body) {
    _recording.TutorialRequests.push_back(
        {.TutorialStepKey = _step->Key,
         .TutorialSubstep = moment,
         .PathHash = Calls().at(call).PathHash,
         .RequestBytesIndex = _recording.GetBytesIndex(ThriftConvert::SerializeObject(body))});
  }

  // Changes the amounts of the owned items. Returns the changed items as the server would send them.
  TListPlayerModelsResponse Change(const std::map<std::string, int32_t>& amounts, int32_t sign) {
    TListPlayerModelsResponse changed;
    const auto change = [&](auto list) {
      for (auto& owned : list(_owned)) {
        const auto amount = amounts.find(owned.ItemId);
        if (amount == amounts.end()) continue;
        owned.Quantity = owned.Quantity + sign * amount->second;
        list(changed).push_back(owned);
      }
    };
    change([](auto& owned) -> auto& { return owned.PlayerCurrencyListResponse->PlayerCurrencyList; });
    change([](auto& owned) -> auto& { return owned.PlayerPotionListResponse->PlayerPotionList; });
    return changed;
  }

  const TutorialModelsContent& _content;
  const RecordedTutorial& _tutorial;
  TListPlayerModelsResponse _owned;
  const TutorialStepEntry* _step = nullptr;
  TutorialRequestData _recording;
};
}  // namespace

TListPlayerModelsResponse NewcomersItems() {
  auto items = Samples::Authored<TListPlayerModelsResponse>("inventory");
  Samples::ReadAuthored("newcomer", items);
  return items;
}

TutorialRequestData TutorialRecording(const TutorialModelsContent& content) {
  const auto text = Engine::Files::ReadText("Assets/Samples/game/Tutorial/ftue_replies.json");
  const auto tutorial = Engine::Json::Read<RecordedTutorial>(text);
  return Recorder(content, tutorial).Record();
}

}  // namespace Quib
