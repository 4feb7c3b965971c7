// Evenings on which everything changes at once: the player's actions, the server's responses, the content of the game,
// the files on the device. At the end the game must match the server, and know all content.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "source/Game/Inventory/UndoableInventoryCommand.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Inventory/Evening.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Fault;

struct RandomEvening : EveningTest {
  std::mt19937 Random;
  std::string Story;
  UndoableCommandInvoker Predictions;
  std::vector<std::shared_ptr<UndoableInventoryCommand>> Open;  // predictions that the server hasn't confirmed yet
  Engine::Ref<InventoryService> Predicted;                      // the service of these predictions

  int32_t Draw(size_t count) { return int32_t(Random() % count); }
  template <class T>
  auto& OneOf(T& things) {
    return things[size_t(Draw(std::size(things)))];
  }
  static Engine::Ref<InventoryService> Service() {
    auto services = Locator().Resolve<ClientServices>(true);
    return services ? services->Get<InventoryService>() : nullptr;
  }

  // ---- The changes

  void Predict() {
    static constexpr const char* ids[] = {"wood",        "atom_north", "potion_large",
                                          "piece_frost", "account_xp", "nobody's"};
    if (Predicted != Service()) Forget();
    Predicted = Service();
    InventoryService::Drops drops;
    for (int32_t i = Draw(4); i > 0; --i) drops.push_back(std::make_shared<GIItemDropEntity>(OneOf(ids), Draw(9)));
    Open.push_back(std::make_shared<ConsumableInventoryCommand>(
        Service(), GIQuantifiedGameItemReference(OneOf(ids), Draw(30)), drops));
    Predictions.Add(Open.back());
  }
  void Undo(size_t from) {
    if (Predicted) Predictions.NotifyError(Open[from]);
    Open.resize(from);
  }
  void Forget() {  // after a restart of the game
    Open.clear();
    Predictions = {};
  }

  template <class Records>
  void ChangeSome(Records& records) {  // as if on another device
    if (records.empty() || Draw(4) == 0) return;
    auto& record = OneOf(records);
    switch (Draw(3)) {
      case 0:
        record.Quantity = Draw(5000);
        break;
      case 1:
        record.Id = Engine::Uuid();
        break;
      default:
        records.erase(records.begin() + Draw(records.size()));
    }
  }
  void ChangeOwned() {
    const auto player = Server.Player();
    Client::TListPlayerModelsResponse& items = player->Of<Samples::Inventory>().Items;
    ChangeSome(items.PlayerMaterialListResponse->PlayerMaterialList);
    ChangeSome(items.PlayerPotionListResponse->PlayerPotionList);
    ChangeSome(items.PlayerTokenListResponse->PlayerTokenList);
    ChangeSome(items.PlayerCharacterPieceListResponse->PlayerCharacterPieceList);
    auto& crates = player->Of<Samples::PlayerCrates>().All;
    if (!crates.empty() && Draw(3) == 0) crates.erase(crates.begin() + Draw(crates.size()));
  }

  void ChangeCatalogue() {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& regions = catalogue->Models.RegionListResponse->RegionList;
    auto& materials = catalogue->Models.MaterialListResponse->MaterialList;
    OneOf(regions).Name = "region " + std::to_string(Draw(5));
    OneOf(materials).QuantityCap = Draw(100);
    if (Draw(3) == 0) regions.push_back(OneOf(regions));  // the same one twice
    if (Draw(3) == 0) regions.emplace_back().Id = "region_" + std::to_string(Draw(9));
    if (Draw(3) == 0) regions.emplace_back();  // one without an id
    if (Draw(3) == 0 && regions.size() > 2) regions.pop_back();
    auto& offers = catalogue->Models.StoreOffersLiveOpsEventListResponse->StoreOffersLiveOpsEventList;
    for (auto& [_, offer] : OneOf(offers).TagStoreOfferPropertiesMap) {
      offer.RewardIconRule = Client::TERewardIconRule(Draw(4));  // the last two rules are unknown to the game
    }
    catalogue->Publish();
  }

  void DamageFiles() {
    static constexpr const char* names[] = {
        "dataModels",          "dataModels.check",          "dataModelVersion.data",
        "fixedCampaignModels", "fixedCampaignModels.check", "fixedCampaignModelsVersion.data"};
    for (const char* name : names) {
      const std::string path = Folder.Path + "/data/" + name;
      if (Draw(2) || !Engine::Files::Exists(path)) continue;
      std::string text = Engine::Files::ReadText(path);
      if (Draw(4) == 0) {
        Engine::Files::Delete(path);
      } else if (text.empty() || Draw(2)) {
        Engine::Files::Write(path, text.substr(0, size_t(Draw(text.size() + 1))));
      } else {
        OneOf(text) ^= char(1 << Draw(8));
        Engine::Files::Write(path, text);
      }
    }
  }
  void Begin() {
    Forget();
    App.reset();
    if (Draw(2)) DamageFiles();
    Start();
    if (Draw(4)) GoHome(Draw(300));
  }

  static void SendRequest(int32_t what) {
    const auto items = Service();
    const auto models = items ? Models() : nullptr;
    if (!models || models->Status != EStatus::Ready || items->Status != EStatus::Ready) return;
    using Call = void (*)(InventoryService& items, GameItemService& models);
    static constexpr Call calls[] = {
        [](auto& items, auto&) { items.UpdatePlayerModels({}); },
        [](auto& items, auto&) { items.UpdateSharedModels({}); },
        [](auto& items, auto&) { items.UpdateCrates({}, {}); },
        [](auto& items, auto&) { items.UpdateTrophies({}); },
        [](auto& items, auto&) { items.RefreshCrateSlots(); },
        [](auto& items, auto&) { items.RequestLiveOpsEventsUpdate({}); },
        [](auto& items, auto&) { items.SyncPredictedPlayerItems(); },
        [](auto& items, auto&) { items.RefreshItemByUniqueId({"wood", "my_gold", "nobody's"}); },
        [](auto&, auto& models) { models.ListGameEnergies(); },
        [](auto&, auto& models) { models.RefreshListModels(); },
        [](auto&, auto& models) { models.UpdateDataModel({}); },
        [](auto&, auto& models) { models.DismissCachedModels(); },
        [](auto&, auto& models) { models.RequestUpdateCampaignModels({"campaign"}, {}, {}, {}); }};
    calls[size_t(what) % std::size(calls)](*items, *models);
  }

  const char* Path() {
    static constexpr const char* paths[] = {"/",        "/model/",   "/playermodel/",       "/sharedmodel/",
                                            "/recipe/", "/energy/",  "/feature/list",       "/crate/",
                                            "/team/",   "/liveops/", "/playerSegmentation/"};
    return OneOf(paths);
  }

  void Happen() {
    using Event = std::pair<const char*, void (*)(RandomEvening&)>;
    static constexpr Event events[] = {
        {"begins ", [](RandomEvening& evening) { evening.Begin(); }},
        {"elsewhere ", [](RandomEvening& evening) { evening.ChangeOwned(); }},
        {"catalogue ", [](RandomEvening& evening) { evening.ChangeCatalogue(); }},
        {"injects a fault ",
         [](RandomEvening& evening) {
           evening.Server.InjectFault(evening.Path(), Fault(evening.Draw(6)), 1 + evening.Draw(4));
         }},
        {"refuses ",
         [](RandomEvening& evening) {
           evening.Server.Refuse(evening.Path(), TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH,
                                 1 + evening.Draw(4));
         }},
        {"heals ", [](RandomEvening& evening) { evening.Server.ClearFaults(); }},
        {"plays ", [](RandomEvening& evening) { evening.GoHome(evening.Draw(100)); }},
        {"asks ", [](RandomEvening& evening) { SendRequest(evening.Draw(100)); }},
        {"asks ", [](RandomEvening& evening) { SendRequest(evening.Draw(100)); }}};
    static constexpr Event atHome[] = {
        {"predicts ", [](RandomEvening& evening) { evening.Predict(); }},
        {"undoes ",
         [](RandomEvening& evening) {
           if (!evening.Open.empty()) evening.Undo(size_t(evening.Draw(evening.Open.size())));
         }},
        {"acts ", [](RandomEvening& evening) { Actions[evening.Draw(6)](); }}};  // all except those with teams
    const Event& event = IsHome() && Service() && Draw(2) ? OneOf(atHome) : OneOf(events);
    Story += event.first;
    event.second(*this);
  }

  // ---- The final checks

  std::string Present() const {  // for messages: where the player is stuck
    std::string present = "shown:";
    present += " " + Texts();
    present += "\nasked last:";
    const auto paths = Server.RequestedPaths();
    for (size_t i = paths.size() - std::min<size_t>(paths.size(), 30); i < paths.size(); ++i) present += " " + paths[i];
    return present;
  }

  void ExpectSoundIndexes() {
    const auto& all = Models()->GetGameItemsByType(GameItemType::Unknown);
    for (const auto& model : all) {
      ASSERT_EQ(Models()->GetModelById(model->Id()), model) << model->Id();
      const auto named = Models()->GetModelByName(model->Name(), GameItemType::Unknown);
      ASSERT_TRUE(named && named->Name() == model->Name()) << model->Id();
    }
    for (const auto catalogue = Server.World().Of<Samples::Catalogue>();
         const auto& record : catalogue->Models.MaterialListResponse->MaterialList) {
      EXPECT_EQ(Models()->GetGameItemById<GIMaterial>(record.Id)->QuantityCap(), record.QuantityCap) << record.Id;
    }
    for (const auto& item : Inventory()->GetAllItems()) {
      ASSERT_EQ(Inventory()->GetItemByPlayerItemId(item->PlayerItemId), item);
      ASSERT_TRUE(item->ItemId.empty() || Inventory()->GetItem(item->ItemId)) << item->ItemId;
      ASSERT_EQ(std::ranges::count(Inventory()->GetItemsByType(item->Type), item), 1) << item->ItemId;
    }
    EXPECT_EQ(Inventory()->Currency.Gold, Inventory()->GetItemQuantity("gold"));
  }

  void Live(uint32_t seed) {
    Random.seed(seed);
    Start();
    ASSERT_TRUE(GoHome());
    for (int32_t step = 0; step < 40; ++step) {
      Happen();
      App->Frames(Draw(4) ? Draw(8) : Draw(100));
    }
    Server.ClearFaults();
    ASSERT_TRUE(GoHome(8000)) << Present();
    if (!Open.empty()) Undo(0);
    Locator().Resolve<ClientServices>()->Get<GadgetService>()->RequestUpdateGadgets();
    Rest();
    const std::string& version = Client::QuibPlatformFacade::Instance().DataModelVersion;
    // Waits until no update is running.
    ASSERT_TRUE(App->FramesUntil([&version] { return !version.empty(); }, 20'000)) << Present();
    int32_t read = 0;
    Inventory()->UpdateSharedModels([&read] { ++read; });
    Inventory()->UpdatePlayerModels([&read] { ++read; });
    ASSERT_TRUE(App->FramesUntil([&read] { return read == 2; }, 5000)) << Present();
    ExpectTheSame("all of it");
    if (!HasFailure()) ExpectSoundIndexes();
  }

  void TestBody() override {}
};

TEST(RandomEveningTest, AfterRandomChangesTheGameMatchesTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(3, 100, [](uint32_t seed) {
    RandomEvening life;
    life.Live(seed);
    ASSERT_FALSE(testing::Test::HasFailure()) << life.Story;
  });
}

}  // namespace
}  // namespace Quib
