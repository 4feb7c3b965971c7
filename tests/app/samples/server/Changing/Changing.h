#pragma once

#include "app/samples/server/AppStore.h"
#include "tests/support/PlayedModes.h"

// Tests what happens if something changes during an action of the player. Actions are the rows of a table, changes are
// its columns. Each change happens before each of the action's taps, while a response is pending, and after the last
// tap, every time in a new game. At the end the game must be in order.
//   ./test changing                                       the cells that once found a fault
//   ./test --long changing.*Payments                      all cells of a table
//   CELL="a bag, the login ends" ./test changing.*a_bag   those whose names contain this; failures print them
namespace Quib {

struct ChangingGame;
struct Action;

struct Column {
  const char* Name;
  void (*Happen)(ChangingGame& game);
  const char* When = "";                      // "before": only at moments whose names begin like this
  bool (*Concerns)(const Action&) = nullptr;  // null: applies to all actions
  int64_t Begin = 10 * ClockedGame::Hour;     // the time of the day at which the game begins
  void (*End)(ChangingGame&) = nullptr;       // happens later, after the last tap
};
extern const std::vector<Column> Columns;
// The columns after which anything temporary has ended.
inline const std::string Weeks = "the phone sleeps for weeks, the shown time runs out";

struct Amount {
  std::string Item;  // in the catalogue; "$": payments in real money; "": varies, so it isn't counted
  int32_t Count = 0;
};
ENUM(Times, Again, Once);  // whether the action can be repeated
struct Action {
  std::string Name;
  // The taps, separated by " > ": `Route` leads from home to the place where the price is shown, `Taps` from there to
  // the tap that pays. "Claim#2" is the second button with that text, "=Robin" is typed, "Back" is the phone's back
  // key. After a tap that ends with "..." there is a moment before its response, as there is after the last tap. A step
  // that begins with "/" is a cheat (Cheats.h, BattleCheats.h):
  //   "/give gems 50 > /house Store > SHOP > Gold > 20", "Buy > Yes"
  std::string Route, Taps;
  Amount Price, Gain;
  Quib::Times Times = Quib::Times::Again;
  void (*Earn)(ChangingGame& game) = nullptr;  // called once before `Route`, to prepare the action
  std::string Until;                           // the columns after which it may be too late for the action
  bool MayFail = false;                        // a battle: the player may pay and get nothing
  friend std::ostream& operator<<(std::ostream& out, const Action& action) { return out << action.Name; }
};
std::string TestNameOf(const testing::TestParamInfo<Action>& info);
// Plays all cells of the row in long runs, otherwise only those that once found a fault. `found` contains their names,
// or the beginnings of names.
void PlayCells(const Action& action, const std::vector<std::string>& found);
// The same for a table with its own moments and its own way to play a cell.
void PlayCells(const Action& action, const std::vector<std::string>& moments, const std::vector<std::string>& found,
               const std::function<void(const Column&, const std::string& moment)>& play);
std::vector<std::string> StepsOf(const std::string& taps);

struct ChangingGame : PlayedModes {
  const Quib::Action& Action;
  std::optional<Samples::AppStore> AppStore;
  bool IsGone = false;  // the target of the last tap no longer exists

  explicit ChangingGame(const Quib::Action& action) : Action(action) {}
  void SetUp() override {}
  void TestBody() override {}
  void Play(const Column& column, const std::string& moment);  // one of MomentsOf

  // ---- Used by the columns

  static std::string Perform(const std::string& steps);                              // returns the step that failed
  void ExpectItems(const std::string& item, int32_t count) { _had[item] += count; }  // which the column gives
  bool BeginAt(int64_t time);    // restarts the game with the same player
  void WaitUntil(int64_t time);  // without any taps
  void LetShortestTimeRunOut();  // waits until the shortest time on the screen has run out, and a little longer
  void PublishPrices(int32_t percent);
  void SpendOnOtherDevice();   // spends everything that the action costs
  void RepeatOnOtherDevice();  // performs the same action on the player's other device
  void TapAgain();
  void VisitAccount();  // the player signs in to another account, and returns
  void RunOtherPlayers();

 protected:
  void Begin(const Column& column);  // and goes to the place of the action
  void ExpectTimeGoesOn();
  void ExpectAllIsWell(int32_t minimum, int32_t maximum);
  std::vector<std::string> _reportedErrors;  // the failures that were shown

 private:
  using Goods = std::map<std::string, int32_t>;
  void Enrich();
  Goods Owned();
  bool ReturnHome();
  void CheckLog();

  Goods _had;
  std::vector<int32_t> _prices{100};  // all prices that may have been shown, in percent of the first one
  bool _mayCostMore = false;          // some prices rise with each purchase, including those on the other device
  std::string _faults;                // the game's own errors in the log
};

}  // namespace Quib
