#include "tests/app/samples/server/Changing/Changing.h"

#include <unistd.h>

#include <csignal>
#include <iostream>
#include <regex>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Cheats.h"
#include "app/samples/server/EachRecord.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Residents.h"
#include "app/samples/server/StatBoosts.h"
#include "engine/core/Log.h"
#include "engine/ui/Controls.h"
#include "sdk/qa/PandrelCheatCommandInterop.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/ErrorNotificationViewModel.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Changing/BattleCheats.h"
#include "tests/support/GameProcess.h"
#include "tests/support/SameAmounts.h"

namespace Quib {

constexpr int64_t _second = ClockedGame::Second, _minute = ClockedGame::Minute, _hour = ClockedGame::Hour,
                  _day = ClockedGame::Day;
using Whim = Samples::AppStore::Whim;

static bool IsPaid(const Action& action) { return !action.Price.Item.empty(); }
static bool IsPaidInMoney(const Action& action) { return action.Price.Item == "$"; }
static bool IsBattle(const Action& action) { return action.Route.starts_with("/team"); }
// False for battles, because PublishPrices doesn't change what they cost.
static bool IsBought(const Action& action) { return IsPaid(action) && !IsBattle(action); }
static bool IsFree(const Action& action) { return !IsPaid(action) && action.Gain.Count == 0; }
static bool IsEarned(const Action& action) {
  return !IsPaid(action) && action.Gain.Count > 0 && action.Times == Times::Once;
}
static bool IsForOneDevice(const Action& action) { return action.Until.find("another device") != std::string::npos; }

const std::vector<Column> Columns = {
    {"nothing", [](ChangingGame&) {}},
    {"the login ends", [](ChangingGame& game) { game.Server.EndLogins(); }},
    {"the game restarts", [](ChangingGame&) { PlayedGame::Reset(); }},
    {"the phone ends the game", [](ChangingGame& game) { game.BeginAt(game.Server.Time()); }},
    {"the player leaves by Home", [](ChangingGame& game) { game.Perform("Home"); }},
    {"the player leaves by the back key", [](ChangingGame&) { Hands::PressBackKey(); }},
    {"a link opens another screen", [](ChangingGame& game) { game.Perform("/link fablorn://gamemodes/campaign"); }},
    {"the player levels up",
     [](ChangingGame& game) { game.Perform("/give account_xp 5000"), game.ExpectItems("gems", 10); }},
    {"the store refuses", [](ChangingGame& game) { game.AppStore->NextPurchase = Whim::Declines; }, "before",
     &IsPaidInMoney},
    {"the store waits for consent", [](ChangingGame& game) { game.AppStore->NextPurchase = Whim::Defers; }, "before",
     &IsPaidInMoney},
    {"consent comes on the next day", [](ChangingGame& game) { game.AppStore->NextPurchase = Whim::Defers; }, "before",
     &IsPaidInMoney, 10 * _hour, [](ChangingGame& game) { game.Sleep(_day), game.AppStore->Allow(); }},
    {"the store responds late", [](ChangingGame& game) { game.AppStore->NextPurchase = Whim::Hesitates; }, "before",
     &IsPaidInMoney, 10 * _hour, [](ChangingGame& game) { game.AppStore->Allow(); }},
    {"the player taps again", [](ChangingGame& game) { game.TapAgain(); }, "while",
     [](const Action& action) { return IsPaid(action) || IsEarned(action); }},
    {"the player visits another account", [](ChangingGame& game) { game.VisitAccount(); }, "while"},
    {"other players act", [](ChangingGame& game) { game.RunOtherPlayers(); }, "", &IsFree},
    {"midnight comes",
     [](ChangingGame& game) { game.WaitUntil((game.Server.Time() + _day / 2) / _day * _day + 5 * _second); }, "",
     nullptr, _day - 2 * _minute},
    {"the phone sleeps for hours", [](ChangingGame& game) { game.Sleep(9 * _hour); }},
    {"the phone sleeps for weeks", [](ChangingGame& game) { game.Sleep(20 * _day); }},
    {"the shown time runs out", [](ChangingGame& game) { game.LetShortestTimeRunOut(); }},
    {"an event is extended",
     [](ChangingGame& game) {
       game.Perform("/longer 14"), game.Sleep(8 * _day);  // later than all former ends
       game.WaitUntil(game.Server.Time() + 2 * _minute);
     }},
    {"a new catalogue arrives", [](ChangingGame& game) { game.PublishPrices(100); }},
    {"all prices rise", [](ChangingGame& game) { game.PublishPrices(110); }, "", &IsBought},
    {"all prices fall", [](ChangingGame& game) { game.PublishPrices(90); }, "", &IsBought},
    {"the price was spent on another device", [](ChangingGame& game) { game.SpendOnOtherDevice(); }, "before", &IsPaid},
    {"the action was done on another device", [](ChangingGame& game) { game.RepeatOnOtherDevice(); }, "before", nullptr,
     10 * _hour,
     // The game learns what the player has won there when it reloads the items, or at the latest when this device's
     // request is refused. Some events are only reported to one device; then nothing is refused.
     [](ChangingGame& game) {
       const bool isNeverReported = game.IsGone && IsForOneDevice(game.Action);
       if (!IsEarned(game.Action) || isNeverReported) The<InventoryFacade>()->UpdatePlayerModels({});
     }},
    {"the player is removed from the alliance",
     [](ChangingGame& game) {
       const bool isMember = !game.Server.Player()->Of<Samples::Membership>().AllianceId.empty();
       if (isMember) game.Perform("/alliance kick");
     },
     "", [](const Action& action) { return action.Route.find("kick") == std::string::npos; }},
};

std::vector<std::string> StepsOf(const std::string& taps) {
  constexpr std::string_view mark = " > ";
  std::vector<std::string> steps;
  for (size_t at = 0, end = 0; end != std::string::npos && !taps.empty(); at = end + mark.size()) {
    end = taps.find(mark, at);
    steps.push_back(taps.substr(at, end == std::string::npos ? end : end - at));
  }
  return steps;
}

static bool IsAwaited(const std::string& tap) { return tap.ends_with("..."); }
static std::string NameOf(const std::string& tap) { return tap.substr(0, tap.size() - (IsAwaited(tap) ? 3 : 0)); }

// ---- The selection of cells

std::string TestNameOf(const testing::TestParamInfo<Action>& info) {
  std::string name = info.param.Name;
  std::erase(name, '\'');
  std::ranges::replace_if(name, [](char letter) { return letter == ' ' || letter == '-'; }, '_');
  return name;
}

static std::vector<std::string> MomentsOf(const Action& action) {
  const auto taps = StepsOf(action.Taps);
  std::vector<std::string> moments;
  for (const std::string& tap : taps) {
    moments.push_back("before " + NameOf(tap));
    if (IsAwaited(tap) || &tap == &taps.back()) moments.push_back("while " + NameOf(tap) + " is unanswered");
  }
  moments.push_back("after " + NameOf(taps.back()));
  return moments;
}

static std::string _cell;  // the current cell
static void ReportCrash(int signal) {
  std::cout << "Crashed in " << _cell << std::endl;
  std::signal(signal, SIG_DFL);
  std::raise(signal);
}

void PlayCells(const Action& action, const std::vector<std::string>& found) {
  PlayCells(action, MomentsOf(action), found,
            [&action](const Column& column, const std::string& moment) { ChangingGame(action).Play(column, moment); });
}
void PlayCells(const Action& action, const std::vector<std::string>& moments, const std::vector<std::string>& found,
               const std::function<void(const Column&, const std::string& moment)>& play) {
  for (const int crash : {SIGSEGV, SIGABRT, SIGFPE, SIGALRM}) std::signal(crash, &ReportCrash);
  const char* only = std::getenv("CELL");
  for (const Column& column : Columns) {
    if (column.Concerns && !column.Concerns(action)) continue;
    for (const std::string& moment : moments) {
      const std::string cell = action.Name + ", " + column.Name + ", " + moment;
      const bool isFound = std::ranges::any_of(found, [&](const auto& begin) { return cell.starts_with(begin); });
      const bool isWanted = only ? cell.find(only) != std::string::npos : isFound || std::getenv("LONG_RUNS");
      if (!isWanted || !moment.starts_with(column.When)) continue;
      SCOPED_TRACE(_cell = "CELL=\"" + cell + "\"");
      alarm(300);  // hardly any cell takes ten seconds
      try {
        play(column, moment);
      } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
      alarm(0);
    }
  }
}

// ---- Playing a cell

bool ChangingGame::BeginAt(int64_t time) {
  CheckLog();
  Server.DelayResponses("/", 0);
  StartAt(time);
  AppStore.emplace(Folder.Path + "/app_store.txt");
  Samples::HandleCheats(Server);
  HandleBattleCheats(this);
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add([this](const auto&, const auto& next, auto&&...) {
    if (next != "ERROR") return;
    for (const auto* popup : Engine::Scenes::FindAll<ErrorNotificationViewModel>(true)) {
      _reportedErrors.push_back(popup->ErrorTitle.Value() + ": " + popup->ErrorMessage.Value());
    }
  });
  return GoHome();
}

void ChangingGame::Enrich() {
  Restock();
  for (const auto owned = Server.Player().Of<Samples::Inventory>();
       auto& currency : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
    if (currency.ItemId != "trophies") currency.Quantity = 50'000;
  }
}
void ChangingGame::SpendOnOtherDevice() {
  const int32_t all = Owned()[Action.Price.Item];
  const bool isPaid = State() == GameState::Pranking || all < _had[Action.Price.Item];
  if (Action.Price.Item == "$" || isPaid) return;
  Server.RunAsPlayer(
      [&](Samples::ServerCall& call) { Samples::TakeEnergy(call, Action.Price.Item, all); });  // any kind of item
  _had[Action.Price.Item] -= all;
}

// A process holds one game, so the player's other device is a second process of this program.
static PlayedGame _elsewhere;
static void BeginElsewhere(const std::string& folder, const std::string& server) {
  static Samples::SampleServer other;  // only needed for the cheats that tap; the player uses another server
  _elsewhere.Start(folder, server);
  static Samples::AppStore appStore(folder + "/app_store.txt");
  Samples::HandleCheats(other);
  HandleBattleCheats(nullptr);
  _elsewhere.GoHome();
}
static std::string PlayElsewhere(const std::string& steps) {
  const std::string problem = ChangingGame::Perform(steps);
  _elsewhere.WaitForResponses();
  return problem;
}
[[maybe_unused]] static const auto* _home =
    testing::AddGlobalTestEnvironment(new GameProcess::Home(&BeginElsewhere, &PlayElsewhere));

void ChangingGame::RepeatOnOtherDevice() {
  const TestFolder folder;
  std::filesystem::copy(Folder.Path, folder.Path, std::filesystem::copy_options::recursive);
  Goods before = Owned();
  GameProcess tablet(folder.Path, Server.Address());
  const std::string problem = tablet.Do(Action.Route) + tablet.Do(Action.Taps);
  const bool hadIt = IsEarned(Action) && before[Action.Gain.Item] != _had[Action.Gain.Item];
  EXPECT_TRUE(problem.empty() || hadIt || IsForOneDevice(Action)) << "on the other device: " << problem;
  if (IsEarned(Action)) return;  // then it can't be claimed here any more
  _mayCostMore = true;
  for (const auto& [item, count] : Owned()) _had[item] += count - (before.contains(item) ? before.at(item) : 0);
}

void ChangingGame::TapAgain() { Perform(StepsOf(Action.Taps).back()); }

void ChangingGame::VisitAccount() {
  auto& accounts = AccountSystem::Instance();
  const auto login = accounts.AccountData;
  const auto player = accounts.PlayerInfo;
  const auto other = Server.World()->Register("zoe");
  accounts.SaveLogin(LoginData{other.Id, other.Login, other.Password}, "", PlayerInfo{.Name = other.Name}, true);
  Server.DelayResponses("/", 0);
  Wait();
  EXPECT_TRUE(GoHome()) << "in the other account";
  AccountSystem::Instance().SaveLogin(login, "", player, true);
}

// Other members overtake the player, chat, make them the leader or a member again, change a rule and ask to join.
void ChangingGame::RunOtherPlayers() {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    for (auto& [id, player] : call.World.Players) player.Of<Samples::Resident>().Trophies += 100'000;
    if (call.Player().Of<Samples::Membership>().AllianceId.empty()) return;
    Samples::Alliance& alliance = Samples::OwnAlliance(call);
    Samples::Reply(call, Samples::ChannelOf(alliance.Facts.AllianceId));
    auto& members = alliance.Facts.Players;
    std::swap(std::ranges::find(members, call.Player().Id, &Client::TAlliancePlayer::Id)->Role, members.front().Role);
    alliance.Facts.Policy = Client::TEAlliancePolicy::INVITE_ONLY;
    Samples::SendJoinRequests(call, alliance);
  });
  Wait();
}

void ChangingGame::WaitUntil(int64_t time) {
  while (Server.Time() < time) App->Frame(0.5f), Wait(0.02f);  // also while a response is held back
}

static int64_t ShortestTime() {  // the shortest remaining time on the screen, "Ends in 2d 23h"; ages don't count
  static const std::regex part("([0-9]+)([dhms])\\b");
  static const std::map<std::string, int64_t> units = {{"d", _day}, {"h", _hour}, {"m", _minute}, {"s", _second}};
  int64_t shortest = INT64_MAX;
  for (const Engine::Label* label : Kestrix::Pandrel::TargetFinder::Labels()) {
    const std::string text = label->PlainText();
    int64_t time = 0;
    for (std::sregex_iterator found(text.begin(), text.end(), part), end; found != end; ++found) {
      time += std::stoll((*found)[1]) * units.at((*found)[2]);
    }
    if (time > 0 && !text.ends_with(" ago")) shortest = std::min(shortest, time);
  }
  return shortest;
}
void ChangingGame::LetShortestTimeRunOut() {
  // Repeated because "2d 23h" is rounded. Stops at a time that doesn't change.
  for (int64_t before = INT64_MAX, left; (left = ShortestTime()) > _minute && left < before; before = left) {
    Sleep(left - 30 * _second);
    Wait();
  }
  WaitUntil(Server.Time() + 70 * _second);
}

static int32_t Share(int32_t price, int32_t percent) { return (price * percent + 99) / 100; }

void ChangingGame::PublishPrices(int32_t percent) {
  _prices.push_back(percent);
  const auto catalogue = Server.World().Of<Samples::Catalogue>();
  Samples::ForEachRecord(catalogue->Models, [percent](Client::TBase& record) {
    if (auto* price = dynamic_cast<Client::TRecipeIngredient*>(&record)) price->Amount = Share(price->Amount, percent);
    if (auto* price = dynamic_cast<Client::TGenericIngredient*>(&record)) {
      price->GenericItemAmount = Share(price->GenericItemAmount, percent);
    }
    auto* prices = dynamic_cast<Client::TQuantifiedGameItemReferenceCurve*>(&record);
    if (!prices) return;
    for (auto& [purchase, items] : prices->PaymentItems) {
      for (auto& item : items) item.ItemAmount = Share(item.ItemAmount, percent);
    }
  });
  catalogue->Publish();
}

template <class F>
static bool Until(int32_t frames, F holds) {  // for this many frames in a row; also while responses are held back
  int32_t count = 0;
  for (int32_t frame = 0; frame < 200 && count < frames; ++frame) {
    Hands::Wait(0.02f);
    count = holds() ? count + 1 : 0;
  }
  return count == frames;
}
// Realtime messages about changes at the server take real time. The houses at home can't be opened while the game is
// still sending requests.
static void AwaitNews() {
  Until(50, [] { return usleep(500), Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0; });
}
static bool Cheat(const std::string& cheat) {
  using Interop = Kestrix::Pandrel::PandrelCheatCommandInterop;
  Interop::Reset();
  const bool isTaken = Interop::CheatCommandHandler(cheat);
  Until(1, [] { return !Interop::WaitForCheatToFinish || Interop::CheatFinished; });
  return isTaken;
}
static void Type(const std::string& text) {
  for (Engine::TextInput* input : Engine::Scenes::FindAll<Engine::TextInput>()) {
    input->SetText("");
    input->Type(text);
  }
}

std::string ChangingGame::Perform(const std::string& steps) {
  for (const std::string& tap : StepsOf(steps)) {
    const std::string step = NameOf(tap);
    const size_t mark = step.find('#'), number = mark == std::string::npos ? 1 : std::stoul(step.substr(mark + 1));
    const auto places = [&] { return Kestrix::Pandrel::TargetFinder::Places(step.substr(0, mark)); };
    if (step == "Back") {
      PressBackKey();
    } else if (step[0] == '/') {
      if (!Cheat(step.substr(1))) return step;
      AwaitNews();
    } else if (step[0] == '=') {
      Type(step.substr(1));
    } else if (Until(10, [&] { return places().size() >= number; })) {
      // Objects that are only visible while other screens open or close can't be tapped.
      AwaitTapAllowed();
      if (const auto now = places(); now.size() >= number) TapAt(now[number - 1]);
    } else {
      return step + " isn't there: " + Texts();
    }
    Wait();
  }
  return "";
}

void ChangingGame::Begin(const Column& column) {
  Server.SetTime(Midnight + column.Begin);
  Enrich();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::JoinInvited(call, "Foxes"); });
  ASSERT_TRUE(BeginAt(Midnight + column.Begin));
  if (Action.Earn) Action.Earn(*this);
  ASSERT_EQ(Perform(Action.Route), "");
  _had = Owned();
}

void ChangingGame::Play(const Column& column, const std::string& moment) {
  ASSERT_NO_FATAL_FAILURE(Begin(column));
  for (const std::string& tap : StepsOf(Action.Taps)) {
    const std::string name = NameOf(tap);
    if (moment == "before " + name) column.Happen(*this);
    const bool isHeldBack = moment == "while " + name + " is unanswered";
    if (isHeldBack) Server.DelayResponses("/", 60'000);
    IsGone = !Perform(name).empty();
    if (isHeldBack) column.Happen(*this);
    Server.DelayResponses("/", 0);
  }
  WaitForResponses();
  Wait(1);
  const bool isDone = moment.starts_with("after");
  if (isDone) column.Happen(*this);
  if (column.End) column.End(*this);
  ExpectAllIsWell(isDone && !IsEarned(Action) ? 1 : 0, 1);
  if (Action.Times == Times::Again && Action.Until.find(column.Name) != std::string::npos) return;
  if (Action.Times == Times::Once) {
    const bool isLeft = IsEarned(Action) && Owned()[Action.Gain.Item] == _had[Action.Gain.Item];
    if (isLeft && Action.Until.find(column.Name) == std::string::npos) {
      EXPECT_EQ(Perform(Action.Route) + Perform(Action.Taps), "") << "the reward is left, but can't be claimed";
      ExpectAllIsWell(1, 1);
    }
    return;
  }
  _reportedErrors.clear();
  _prices = {_prices.back()};
  Enrich();
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  ASSERT_TRUE(ReturnHome());  // loading the items may open popups
  ASSERT_EQ(Perform(Action.Route), "") << "while repeating the action";
  _had = Owned();
  ASSERT_EQ(Perform(Action.Taps), "") << "while repeating the action";
  ExpectAllIsWell(1, 1);
}

// ---- What must hold

ChangingGame::Goods ChangingGame::Owned() {
  Goods owned = ServersAmounts(Server);
  owned["$"] = -AppStore->CountPayments();
  const auto player = Server.Player();
  for (const auto& energies : player->Of<Samples::Inventory>().Items.PlayerEnergyListResponse->PlayerEnergyList) {
    for (const auto& energy : energies.PlayerEnergies) owned[energy.ItemId] = energy.CurrentAmount;
  }
  for (const auto& hero : player->Of<Samples::Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList) {
    owned["heroes"] += 1, owned["levels"] += hero.Level;
    owned["ranks"] += hero.Quality, owned["evolutions"] += hero.Evolution;
  }
  for (const auto& gadget : player->Of<Samples::PlayerGadgets>().All) owned["gadget levels"] += gadget.Level;
  for (const auto& [group, boosts] : player->Of<Samples::PlayerStatBoosts>().Levels) {
    for (const auto& [boost, level] : boosts) owned["boosts"] += level;
  }
  owned[player->Name] = 1;
  return owned;
}

void ChangingGame::CheckLog() {
  const auto lines = Engine::Log::Lines();
  const auto isLate = [](const Engine::LogLine& line) { return line.Text.ends_with(", which isn't loaded in time."); };
  const bool isAnyLate = std::ranges::any_of(lines, isLate);
  for (const Engine::LogLine& line : lines) {
    const auto says = [&line](const char* words) { return line.Text.find(words) != std::string::npos; };
    const bool isFault = line.Level != Engine::Severity::Info && line.Level != Engine::Severity::Warning;
    // Refused requests are shown to the player where it matters. Responses that are held back arrive late, and then
    // that battle's clips miss them.
    const bool isServers = says("CustomError") || isLate(line) || (isAnyLate && says("Could not find scene object"));
    if (isFault && !isServers) _faults += line.Text + "\n";
  }
  Engine::Log::Clear();
}

bool ChangingGame::ReturnHome() {
  for (int32_t i = 0; i < 20 && !GoHome(100); ++i) {
    if (State() == GameState::Pranking) PressBackKey(), Wait();  // pauses the battle
    while (CanTap("Surrender")) Tap("Surrender"), Wait();
    bool isLeaving = false;
    // All but "Home" are for the gift grab.
    for (const char* route : {"Home", "Body", "Give up", "Give up", "Take it and go", "Leave"}) {
      if (CanTap(route)) Tap(route), Wait(), isLeaving = true;
    }
    if (!isLeaving) PressBackKey(), Wait();
  }
  return GoHome(100);
}

static bool ShowsThatTimeIsUp() {
  return std::ranges::any_of(Kestrix::Pandrel::TargetFinder::Labels(), [](const Engine::Label* label) {
    const std::string text = label->PlainText();
    return text == "00s" || (text.ends_with(" 00s") && !text.ends_with("m 00s"));
  });
}
void ChangingGame::ExpectTimeGoesOn() {
  const bool isOver = State() != GameState::Pranking && ShowsThatTimeIsUp();
  if (isOver) ClockedGame::Play(35);  // arenas send a request every 30 seconds
  EXPECT_FALSE(isOver && ShowsThatTimeIsUp()) << "a countdown has stopped: " << Texts();
}

// Checks the game after the player's action has succeeded between `minimum` and `maximum` times.
void ChangingGame::ExpectAllIsWell(int32_t minimum, int32_t maximum) {
  WaitForResponses();
  Wait(1);
  ExpectTimeGoesOn();
  EXPECT_TRUE(ReturnHome()) << Texts();
  EXPECT_EQ(Morvent::UIManager::Instance().CurrentStates(), std::vector<std::string>{"HOME"})
      << "a screen is still open over the town";
  WaitForResponses();
  Wait(1);
  WaitForResponses();
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server))
      << "left: what the game shows; right: what the server has stored";
  for (const std::string& failure : _reportedErrors)
    EXPECT_EQ(std::ranges::count(_reportedErrors, failure), 1) << failure;
  CheckLog();
  EXPECT_EQ(std::exchange(_faults, ""), "");

  Goods has = Owned();
  const int32_t paid = _had[Action.Price.Item] - has[Action.Price.Item],
                got = has[Action.Gain.Item] - _had[Action.Gain.Item];
  bool isFair = false;
  const bool isOneItem = Action.Price.Item == Action.Gain.Item;
  for (int32_t times = minimum; times <= maximum; ++times) {
    for (int32_t gains = Action.MayFail ? minimum : times; gains <= times; ++gains) {
      const int32_t gain = gains * Action.Gain.Count;
      const bool isPrice =
          std::ranges::any_of(_prices,
                              [&](int32_t percent) {
                                return paid + (isOneItem ? gain : 0) == times * Share(Action.Price.Count, percent);
                              }) ||
          (_mayCostMore && times > 0 && paid > Action.Price.Count);
      isFair |= isPrice && (isOneItem || got == gain);
    }
  }
  EXPECT_TRUE(isFair) << "the player has paid " << paid << " " << Action.Price.Item << " for " << got << " "
                      << Action.Gain.Item;
}

}  // namespace Quib
