// The texts that float over the fighters.
#include "engine/ui/UiRect.h"
#include "source/Features/BattleView/Feedback/FeedbackPayloads.h"
#include "source/Features/BattleView/Hud/CharacterTextFeedbackViewModel.h"
#include "source/Features/BattleView/Hud/VadovTextFeedback.h"
#include "tests/support/HudStage.h"

namespace Quib {
namespace {

using Battle::EStatusEffectType;
using Outcome = EOutcomeModifier;

// Sends feedback messages and reads back the floating texts that are active in the scene. A
// fighter shows nothing until InitializeTextFeedbackMessage has introduced it, so the constructor
// does this for all of them.
struct FloatingTextsTest : SpokenHudStage {
  FloatingTextsTest() {
    EnterAll();
    for (const auto* fighter : Model->AllCharacters) SendMessage(InitializeTextFeedbackMessage{On(fighter->Name)});
  }
  // Each payload type names its own message as Payload::Message, so one function serves all of
  // them. The payload is shared as const, because the receivers only read it.
  template <class Payload>
  void Say(const std::string& name, Payload payload) const {
    SendMessage(typename Payload::Message{{std::make_shared<const Payload>(std::move(payload)), On(name)}});
  }
  void Damage(const std::string& name, int32_t amount, Outcome outcome = Outcome::Hit) const {
    DamageFeedbackPayload payload;
    payload.DamageAmount = amount;
    payload.OutcomeModifier = outcome;
    Say(name, payload);
  }
  void Heal(const std::string& name, int32_t amount, Outcome outcome = Outcome::Hit) const {
    HealFeedbackPayload payload;
    payload.HealAmount = amount;
    payload.OutcomeModifier = outcome;
    Say(name, payload);
  }
  void Affect(const std::string& name, Battle::EStatusEffectType type, Outcome outcome = Outcome::Hit) const {
    ApplyStatusEffectFeedbackPayload payload;
    payload.StatusEffectType = type;
    payload.OutcomeModifier = outcome;
    Say(name, payload);
  }
  // The texts of a fighter, from above.
  static std::string Floating() {
    // Sorted by falling height, so the topmost text comes first. Two texts at exactly the same
    // height would count as one.
    std::map<float, std::string, std::greater<>> texts;
    for (const auto* text : Engine::Scenes::FindAll<VadovTextFeedback>()) {
      if (text->Owner().IsActiveInScene()) texts[text->Owner().Position().Y] = text->TextFeedback.Value();
    }
    std::string all;
    for (const auto& [height, text] : texts) all += text + "|";
    return all;
  }
};

TEST_F(FloatingTextsTest, EachKindOfEventHasItsText) {
  using Battle::EVadovEffectResist;
  // Works on a copy and returns it, so a payload with one changed field fits into an expression.
  const auto with = [](auto payload, auto field, auto value) {
    payload.*field = value;
    return payload;
  };
  struct Case {
    const char* Text;
    Engine::Callback<void()> Happens;
  };
  GrantVadovEffectResistancePayload hasteless;
  hasteless.ResistanceType = EVadovEffectResist::ActionTimerUp;
  GrantStatusEffectResistancePayload stunless;
  stunless.ResistanceType = EStatusEffectType::Stun;
  stunless.Power = 0.3f;
  // Outcome words replace the amount: the 5 of a dodge or a miss never appears. Damage gets a
  // minus, except for 0, while healing has its plus even then.
  for (const auto& [text, happens] : std::vector<Case>{
           {"-125", [&] { Damage("ann", 125); }},
           {"0", [&] { Damage("ann", 0); }},
           {"-1250", [&] { Damage("ann", 1250, Outcome::CriticalHit); }},
           {"DODGE", [&] { Damage("ann", 5, Outcome::Dodge); }},
           {"MISS", [&] { Damage("ann", 5, Outcome::Miss); }},
           {"Immune", [&] { Say("ann", DamageImmunityFeedbackPayload()); }},
           {"+0", [&] { Heal("ann", 0); }},
           {"MISS", [&] { Heal("ann", 5, Outcome::Miss); }},
           {"Stunned", [&] { Affect("ann", EStatusEffectType::Stun); }},
           {"MISS", [&] { Affect("ann", EStatusEffectType::Stun, Outcome::Miss); }},
           {"Counter!", [&] { Say("ann", CounterFeedbackPayload()); }},
           {"Sturdy", [&] { Say("ann", SturdyFeedbackPayload()); }},
           {"Cooldown cut", [&] { Say("ann", CooldownFeedbackPayload()); }},
           {"Warm-up cut",
            [&] { Say("ann", with(CooldownFeedbackPayload(), &CooldownFeedbackPayload::IsWarmup, true)); }},
           {"Resists haste\n%", [&] { Say("ann", hasteless); }},
           {"Resists stun\n30%", [&] { Say("ann", stunless); }},
           {"Theft resisted",
            [&] {
              Say("ann", with(VadovEffectResistedPayload(), &VadovEffectResistedPayload::ResistedEffect,
                              EVadovEffectResist::StealStatusEffect));
            }},
           {"Stun resisted",
            [&] {
              Say("ann", with(StatusEffectResistedPayload(), &StatusEffectResistedPayload::ResistedEffect,
                              EStatusEffectType::Stun));
            }},
           {"Immune", [&] { Say("ann", VadovEffectAbsoluteResistedPayload()); }},
           {"Immune", [&] { Say("ann", StatusEffectAbsoluteResistedPayload()); }},
           {"Stun lands",
            [&] {
              Say("ann", with(StatusEffectAccuracyPayload(), &StatusEffectAccuracyPayload::AccuracyEffect,
                              EStatusEffectType::Stun));
            }},
           {"Scrambled", [&] { SendMessage(TextFeedbackMessage{On("ann"), "info_effect_scramble"}); }}}) {
    // 0.3 is long enough for the text to appear and 1.5 more for it to go, so the next case starts
    // with an empty screen.
    happens();
    Wait(0.3f);
    EXPECT_EQ(Floating(), std::string(text) + "|");
    Wait(1.5f);
    EXPECT_EQ(Floating(), "");
  }
}

TEST_F(FloatingTextsTest, OneTextAppearsPerFrameAndElevenWaitAtMost) {
  // All twelve arrive before the next frame. The first 11 then appear one per frame, and the
  // twelfth is dropped: the 20 further frames would have had time for it.
  for (int32_t i = 1; i <= 12; ++i) Damage("ann", i);
  App.Frames(1);
  EXPECT_EQ(Floating(), "-1|");
  App.Frames(20);
  EXPECT_EQ(Floating(), "-1|-2|-3|-4|-5|-6|-7|-8|-9|-10|-11|");  // each lifts the older ones
  // Hiding clears the texts but keeps the fighters, so 13 shows without a new introduction.
  SendMessage(HideAllTextFeedbackMessage());
  EXPECT_EQ(Floating(), "");
  Damage("ann", 13);
  App.Frames(1);
  EXPECT_EQ(Floating(), "-13|");
  // A reset forgets the fighters as well: 14 is lost, not saved up until ann is introduced again.
  SendMessage(ResetTextFeedbackSystemMessage());
  Damage("ann", 14);
  App.Frames(1);
  EXPECT_EQ(Floating(), "");
  SendMessage(InitializeTextFeedbackMessage{On("ann")});
  Damage("ann", 15);
  App.Frames(1);
  EXPECT_EQ(Floating(), "-15|");
}

TEST_F(FloatingTextsTest, DamageTextsDoNotWaitForStatusTexts) {
  Affect("ann", EStatusEffectType::Stun);
  for (int32_t i = 0; i < 12; ++i) Affect("ann", EStatusEffectType::Sturdy);
  // Status texts come one after the other with a pause, so after 10 frames only Stunned is there,
  // while the damage sent last is already shown. After 1.5 more, Stunned has gone and a single
  // Sturdy is visible.
  Damage("ann", 7);
  App.Frames(10);
  EXPECT_EQ(Floating(), "-7|Stunned|");
  Wait(1.5f);
  EXPECT_EQ(Floating(), "Sturdy|");
}

TEST_F(FloatingTextsTest, TextsOfNeighboursNeverOverlap) {
  // Five hunters on the left, a boss among its guards on the right.
  const std::vector<Engine::Vector2> feet = {{507, 210}, {380, 235},  {268, 258}, {176, 280}, {99, 298},
                                             {944, 253}, {1111, 280}, {791, 210}, {1131, 215}};
  // Drops the fighters introduced by the constructor, so that only the nine created below speak.
  SendMessage(ResetTextFeedbackSystemMessage());
  GrantStatusEffectResistancePayload longest;
  longest.ResistanceType = EStatusEffectType::CriticalDefenseDown;
  longest.Power = 1;
  for (const Engine::Vector2 position : feet) {
    auto& fighter = Engine::SceneObject::Create("Fighter").Add<StandIn>();
    fighter.Feet = position;
    const Engine::Ref<ISceneObject> stage(fighter);
    SendMessage(InitializeTextFeedbackMessage{stage});
    // Three texts for each of nine fighters make 27, so the texts of one fighter can meet each
    // other as well as those of the neighbours.
    for (int32_t i = 0; i < 3; ++i) {
      SendMessage(GrantStatusEffectResistancePayload::Message{
          {std::make_shared<const GrantStatusEffectResistancePayload>(longest), stage}});
    }
  }
  std::set<const Engine::SceneObject*> speakers;
  // 130 steps of 0.1 make 13 in all, which has to be enough for the texts to appear and vanish;
  // the checks after the loop rely on it.
  for (int32_t step = 0; step < 130; ++step) {
    Wait(0.1f);
    std::vector<const VadovTextFeedback*> texts;
    for (const auto* text : Engine::Scenes::FindAll<VadovTextFeedback>()) {
      if (text->Owner().IsActiveInScene()) texts.push_back(text);
    }
    for (const auto* one : texts) {
      // The parent of a text stands for its fighter, so nine different parents prove that everyone
      // had a text and the loop didn't pass on silence.
      speakers.insert(&*one->Owner().Parent());
      const auto a = one->Owner().Find<Engine::UiRect>()->WorldCorners();
      for (const auto* other : texts) {
        const auto b = other->Owner().Find<Engine::UiRect>()->WorldCorners();
        // Corner 0 is the low one in X and Y, corner 2 the high one. Two boxes are apart if one
        // ends before the other begins on either axis; vertically an overlap of up to 1 is
        // accepted.
        const bool isApart = a[2].X <= b[0].X || b[2].X <= a[0].X || a[2].Y <= b[0].Y + 1 || b[2].Y <= a[0].Y + 1;
        ASSERT_TRUE(one == other || isApart) << a[0].X << " " << b[0].X;
      }
    }
  }
  EXPECT_EQ(speakers.size(), feet.size());
  EXPECT_EQ(Floating(), "");
}

TEST_F(FloatingTextsTest, TextsAtTheEdgeStayOnTheScreen) {
  for (const char* name : {"dan", "hal"}) Say(name, GrantStatusEffectResistancePayload());
  App.Frames(1);
  const auto areas = Engine::Scenes::FindAll<CharacterTextFeedbackViewModel>();
  const auto texts = Engine::Scenes::FindAll<VadovTextFeedback>();
  const auto screen = areas.at(0)->Owner().Parent()->Find<Engine::UiRect>()->WorldCorners();
  int32_t seen = 0;
  for (const auto* text : texts) {
    if (!text->Owner().IsActiveInScene()) continue;
    const auto corners = text->Owner().Find<Engine::UiRect>()->WorldCorners();
    // Only the left and right edges are compared, not the height.
    EXPECT_TRUE(corners[0].X >= screen[0].X && corners[2].X <= screen[2].X) << corners[0].X << " " << corners[2].X;
    ++seen;
  }
  // Without this count the test would also pass if no text had appeared.
  EXPECT_EQ(seen, 2);
}

}  // namespace
}  // namespace Quib
