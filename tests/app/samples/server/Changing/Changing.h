#pragma once

#include "app/samples/server/AppStore.h"
#include "tests/support/PlayedModes.h"

// Something is under way, and meanwhile the world changes. What he does is a row of a table, what changes is a column;
// they meet before and after each of his taps, in a new game each time, at the end of which all must be well.
//   ./test changing                                       the cells that have found something
//   ./test --long changing.*HePays                        all cells of a table
//   CELL="a bag, his login ends" ./test changing.*a_bag   those whose names hold this; failures print them
namespace Quib {

struct ChangingGame;
struct Deed;

struct Column {
  const char* Name;
  void (*Happen)(ChangingGame& game);
  const char* When = "";                    // "before": only at moments that begin so
  bool (*Concerns)(const Deed&) = nullptr;  // null: all deeds
  int64_t Begin = 10 * ClockedGame::Hour;   // the time of the day at which the game begins
  void (*End)(ChangingGame&) = nullptr;     // what comes later, after his last tap
};
extern const std::vector<Column> Columns;
// Those after which it is too late for whatever ends with time.
inline const std::string Weeks = "weeks in a pocket, what he reads runs out";

struct Amount {
  std::string Item;  // of the catalogue; "$": payments in real money; "": something else each time, which isn't counted
  int32_t Count = 0;
};
ENUM(Times, Again, Once);  // whether he can do it again afterwards
struct Deed {
  std::string Name;
  // What he taps, with " > " between: first from home to where he reads the price, then on to the tap that pays.
  // "Claim#2" is the second one that reads so, "=Robin" is typed, "Back" is his phone's key. After "FIGHT..." there is
  // a moment in which he waits for its answer, as after the last tap. What begins with "/" is a cheat (Cheats.h,
  // BattleCheats.h):
  //   "/give gems 50 > /house Store > SHOP > Gold > 20", "Buy > Yes"
  std::string Way, Taps;
  Amount Price, Gain;
  Quib::Times Times = Quib::Times::Again;
  void (*Earn)(ChangingGame& game) = nullptr;  // what he has done before, once
  std::string Until;                           // the columns after which it may be too late to do it
  bool MayFail = false;                        // a battle: he may pay and get nothing
  friend std::ostream& operator<<(std::ostream& out, const Deed& deed) { return out << deed.Name; }
};
std::string TestNameOf(const testing::TestParamInfo<Deed>& info);
// Plays all cells of the row in long runs, else those that have once found something: by their names, or how these
// begin.
void PlayCells(const Deed& deed, const std::vector<std::string>& found);
// The same for a table that has moments of its own, and another way to play a cell.
void PlayCells(const Deed& deed, const std::vector<std::string>& moments, const std::vector<std::string>& found,
               const std::function<void(const Column&, const std::string& moment)>& play);
std::vector<std::string> StepsOf(const std::string& taps);

struct ChangingGame : PlayedModes {
  const Quib::Deed& Deed;
  std::optional<Samples::AppStore> AppStore;
  bool IsGone = false;  // what he wanted to tap last isn't there any more

  explicit ChangingGame(const Quib::Deed& deed) : Deed(deed) {}
  void SetUp() override {}
  void TestBody() override {}
  void Play(const Column& column, const std::string& moment);  // one of MomentsOf

  // ---- What columns do

  static std::string Take(const std::string& steps);                         // returns where he couldn't go on
  void Get(const std::string& item, int32_t count) { _had[item] += count; }  // which he doesn't pay for
  bool BeginAt(int64_t time);                                                // anew, with the same player
  void WaitUntil(int64_t time);                                              // he only looks
  void LetShortestTimeRunOut();  // that he reads, and looks on a little longer
  void PublishPrices(int32_t percent);
  void SpendElsewhere();  // all that the deed costs
  void DoElsewhere();     // the same deed, on his other device
  void TapAgain();
  void VisitAccount();  // he signs in to another one, and comes back
  void LetOthersAct();

 protected:
  void Begin(const Column& column);  // and comes where he does it
  void ExpectTimeGoesOn();
  void ExpectAllIsWell(int32_t least, int32_t most);
  std::vector<std::string> _told;  // the failures of which he has read

 private:
  using Goods = std::map<std::string, int32_t>;
  void Enrich();
  Goods Owned();
  bool ComesHome();
  void HearLog();

  Goods _had;
  std::vector<int32_t> _prices{100};  // that he may have read, in percent of the first one
  bool _mayCostMore = false;          // some prices rise with each purchase; those on his other device he doesn't see
  std::string _faults;                // the game's own ones, as the log tells them
};

}  // namespace Quib
