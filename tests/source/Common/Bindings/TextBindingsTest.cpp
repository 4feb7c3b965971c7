// Values as texts: formatted, localized, coloured; texts that the player types.
#include <gtest/gtest.h>

#include "engine/ui/Controls.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Bindings/InputFieldBinding.h"
#include "source/Common/Bindings/Unused/TextComponentProxy.h"
#include "source/Common/Localization/FontMapping.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/TableOfTexts.h"
#include "tests/support/TestScene.h"

namespace {

struct WordsViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::string> Text;
  Quib::PropertyBinding<int32_t> Number;
  Quib::PropertyBinding<std::vector<std::string>> Words;
  Quib::PropertyBinding<std::shared_ptr<Quib::GIRegion>> Region;
  Quib::PropertyBinding<Quib::EAlliancePolicy> Policy;
  Quib::PropertyBinding<Quib::ERoleInAlliance> Role;
  Quib::PropertyBinding<Engine::Color> Color;
  void OnTyped(const std::string& text) { Calls += text + ";"; }
  void OnDone() { Calls += "done;"; }
  void OnNumber(int32_t) {}
  std::string Calls;
  DESCRIBED(WordsViewModel)
};
DESCRIBE(WordsViewModel, Quib::ViewModel, Text, Number, Words, Region, Policy, Role, Color, OnTyped, OnDone, OnNumber);

struct TextBindingsTest : testing::Test, TestScene {
  TableOfTexts Table;
  Engine::Ref<Quib::LocalizationService> Localization;

  void LoadTexts(const std::string& texts, const std::string& table = "") {
    Load(R"({ "name": "Screen", "active": false, "Canvas": {}, "WordsViewModel": {}, "children": [)" + texts + "] }");
    Quib::LocInternalImpl::Managers managers{Table};
    Localization = Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::LocalizationService>(
        Engine::MakeOwned<Quib::LocalizationService>(Engine::MakeOwned<Quib::LocInternalImpl>(managers)));
    Table.Bring("1", table);
    ASSERT_TRUE(App->FramesUntil([&] { return Localization->Ready(); }));
    Object("Screen").SetActive(true);
    App->Frame();
  }
  static WordsViewModel& Screen() { return Find<WordsViewModel>("Screen"); }
  static Engine::Label& Text(const char* name) { return Find<Engine::Label>(name); }
};

std::string TextWith(const std::string& name, const std::string& binding) {
  return R"({ "name": ")" + name + R"(", "UiRect": {}, "Label": { "Text": "authored" }, )" + binding + " }";
}

TEST_F(TextBindingsTest, ValuesAreInsertedIntoAPattern) {
  LoadTexts(
      TextWith("Plain", R"("TextBinding": { "_bindingProperty": "Text", "_isUpperCase": true })") + "," +
      TextWith("Number", R"("TextBinding": { "_bindingProperty": "Number", "_format": "{0:N0}" })") + "," +
      TextWith("Words", R"("TextBinding": { "_bindingProperty": "Words", "_format": "{0}-{1}" })") + "," +
      TextWith("Fitted", R"("SizeFitter": { "FitsWidth": true }, "TextBinding": { "_bindingProperty": "Text" })"));
  EXPECT_EQ(Text("Plain").Text, "authored");
  Screen().Text = "héllo";
  Screen().Number = 1234567;
  Screen().Words = {"a", "b"};
  EXPECT_EQ(Text("Plain").Text, "HÉLLO");
  EXPECT_EQ(Text("Number").Text, "1,234,567");
  EXPECT_EQ(Text("Words").Text, "a-b");
  EXPECT_THROW((Screen().Words = {"c"}), Engine::FormatError);
  EXPECT_EQ(Text("Words").Text, "a-b");
  Screen().ClearBindings();  // as when a row gets another element
  EXPECT_EQ(Text("Plain").Text + Text("Words").Text, "");
  Screen().Text = "héllo";

  Engine::Label& fitted = Text("Fitted");
  EXPECT_EQ(fitted.GetRect().Size(), (Engine::Vector2{fitted.PreferredSize().X, 100}));
  fitted.Owner().SetActive(false);
  Screen().Text = "a longer text";
  fitted.Owner().SetActive(true);
  App->Frame();
  EXPECT_EQ(fitted.GetRect().Size().X, fitted.PreferredSize().X);
  EXPECT_EQ(Problems(), "");
}

TEST_F(TextBindingsTest, PlayersTextsAreShownWithoutFormatting) {
  const std::string theirs = R"("_bindingProperty": "Text", "_playerText": "PlayerName")";
  LoadTexts(TextWith("Own", R"("TextBinding": { "_bindingProperty": "Text" })") + "," +
                TextWith("Name", R"("TextBinding": { )" + theirs + " }") + "," +
                TextWith("Thief", R"("LocalizedFormatTextBinding": { "_localizationKey": "thief", )" + theirs + " }"),
            "thief|<b>{0}</b> was here");
  Screen().Text = "<size=999>Ann";
  EXPECT_EQ(Text("Own").PlainText(), "Ann");
  EXPECT_EQ(Text("Name").PlainText(), "<size=999>Ann");
  EXPECT_EQ(Text("Thief").PlainText(), "<size=999>Ann was here");
  Screen().Text = std::string(500'000, 'x');
  EXPECT_EQ(Text("Name").Text, std::string(16, 'x'));
  Screen().Text = "Ann\n\nBen";
  EXPECT_EQ(Text("Name").Text, "Ann  Ben");
}

TEST_F(TextBindingsTest, ValuesAreFormattedForThePlayersLanguage) {
  Quib::ClientServices services;
  Quib::FeatureItemService features(services);
  Quib::FixedCampaignModelsService campaigns(services);
  Quib::GameItemService catalogue(services, features, campaigns);
  Quib::InventoryService items(services, features, catalogue);
  Quib::InventoryFacade inventory(items, {}, features);
  LoadTexts(
      TextWith("Key", R"("LocalizedTextBinding": { "_bindingProperty": "Text" })") + "," +
          TextWith("Days",
                   R"("LocalizedFormatTextBinding": { "_bindingProperty": "Number", "_localizationKey": "days" })") +
          "," +
          TextWith(
              "Both",
              R"("LocalizedFormatTextBinding": { "_bindingProperty": "Text", "_localizationKey": "days", "_localizeBindValue": true })") +
          "," + TextWith("Region", R"("RegionNameBinding": { "_bindingProperty": "Region" })") + "," +
          TextWith("Policy", R"("AlliancePolicySearchResultTextBinding": { "_bindingProperty": "Policy" })") + "," +
          TextWith("Role", R"("AllianceRoleTextBinding": { "_bindingProperty": "Role" })"),
      "shop|Laden\ndays|{0} Tage\nnorth_name|Norden\nalliance_invite_policy2|Geladene\nalliance_members_ranking4|Vize");
  Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::RegionFacade>(
      Engine::MakeOwned<Quib::RegionFacade>(Engine::Ref<Quib::GameItemFacade>(), Localization, inventory));
  EXPECT_EQ(Text("Key").Text, "");
  EXPECT_EQ(Text("Region").Text, "authored");
  Screen().Text = "shop";
  Screen().Number = 5;
  Quib::Client::TRegion north;
  north.Name = "north";
  Screen().Region = Quib::MakeItem<Quib::GIRegion>(north);
  Screen().Policy = Quib::EAlliancePolicy::InviteOnly;
  Screen().Role = Quib::ERoleInAlliance::Coleader;
  EXPECT_EQ(Text("Key").Text, "Laden");
  EXPECT_EQ(Text("Days").Text, "5 Tage");
  EXPECT_EQ(Text("Both").Text, "Laden Tage");
  EXPECT_EQ(Text("Region").Text, "Norden");
  EXPECT_EQ(Text("Policy").Text, "Geladene");
  EXPECT_EQ(Text("Role").Text, "Vize");
  Screen().Text = "";
  EXPECT_EQ(Text("Key").Text, "");
  EXPECT_EQ(Problems(), "");
}

TEST_F(TextBindingsTest, TextsTakeColoursAndStyles) {
  Folder.Write("Latin.asset", R"({ "type": "Font", "Material": { "Name": "Latin - Plain" } })");
  Folder.Write("Blue.asset", R"({ "type": "Material", "Name": "Latin - Blue Outline" })");
  Folder.Write("Red.asset", R"({ "type": "Material", "Name": "Latin - Red Outline" })");
  LoadTexts(
      R"({ "name": "Tinted", "Label": { "Font": "Latin.asset" }, "TextColorBinding": { "_bindingProperty": "Color" } },
    { "name": "Shaded", "Label": { "Font": "Latin.asset" }, "TextMaterialColorBinding": { "_bindingProperty": "Color", "_shaderParameter": "_FaceColor" } },
    { "name": "Styled", "Label": { "Font": "Latin.asset" }, "IndexBasedFontMaterialBinding": { "_bindingProperty": "Number", "_materials": ["Blue.asset", "Red.asset"] } })");
  const Engine::Color red{1, 0, 0, 1};
  Screen().Color = red;
  EXPECT_EQ(Text("Tinted").Color, red);
  EXPECT_EQ(Text("Shaded").SharedFontMaterial->Get<Engine::Color>("_FaceColor"), red);
  EXPECT_FALSE(Text("Tinted").Font->Material->Has("_FaceColor"));

  Engine::Label& styled = Text("Styled");
  Screen().Number = 1;
  EXPECT_EQ(styled.SharedFontMaterial->Name, "Latin - Red Outline");
  Screen().Number = 2;
  EXPECT_EQ(styled.SharedFontMaterial->Name, "Latin - Red Outline");

  auto mapping = Engine::CreateAsset<Quib::ExoticTextMeshFontMapping>();
  auto greek = Engine::CreateAsset<Engine::Font>();
  auto greekRed = Engine::CreateAsset<Engine::Material>();
  greekRed->Name = "Greek - Red Outline";
  mapping->Mapping = {{"Latin", greek, {greekRed}}};
  Localization->RemapFonts(mapping);
  Screen().Number = 1;
  EXPECT_TRUE(styled.Font == greek && styled.SharedFontMaterial == greekRed);
  Screen().Number = 0;  // the Greek font has no blue style, so the last one stays
  EXPECT_TRUE(styled.Font == greek && styled.SharedFontMaterial == greekRed);
  Localization->RemapFonts({});
  Screen().Number = 0;
  EXPECT_EQ(styled.Font->Name + styled.SharedFontMaterial->Name, "LatinLatin - Blue Outline");
}

TEST_F(TextBindingsTest, AnInvalidTranslatedPatternIsShownUnchanged) {
  const std::string key = R"("_localizationKey": "evolution" })";
  LoadTexts(TextWith("Number", R"("LocalizedFormatTextBinding": { "_bindingProperty": "Number", )" + key) + "," +
                TextWith("Text", R"("LocalizedFormatTextBinding": { "_bindingProperty": "Text", )" + key),
            "evolution|Evolution {1}");
  Screen().Number = 3;
  Screen().Text = "III";
  EXPECT_EQ(Text("Number").Text, "Evolution {1}");
  EXPECT_EQ(Text("Text").Text, "Evolution {1}");
}

// ---- What the player types

TEST_F(TextBindingsTest, TypedTextIsCleaned) {
  LoadTexts(
      R"({ "name": "Name", "TextInput": {}, "InputFieldBinding": { "_bindingProperty": "Text", "_replaceExceededWhiteSpaces": true,
      "_onChangeValue": "OnTyped", "_onEndEdit": "OnDone" } },
    { "name": "Count", "TextInput": {}, "InputFieldBinding": { "_bindingProperty": "Number", "_onChangeValue": "OnNumber" } })");
  auto& name = Find<Engine::TextInput>("Name");
  const auto type = [&](Engine::TextInput& input, const std::string& text) {
    input.SetText("", true);
    input.Type(text);
    App->Frames(2);
  };
  for (const auto& [typed, kept] :
       std::vector<std::pair<std::string, std::string>>{{"Ann.a@home", "Annahome"},
                                                        {"Zoë\xF0\x9F\x98\x80™", "Zoë"},
                                                        {"  Jo   van  D", "Jo van D"},
                                                        {"£¢°", ""},
                                                        {"0123456789abcdefgh", "0123456789abcdef"}}) {
    type(name, typed);
    EXPECT_EQ(name.Text(), kept);
    EXPECT_EQ(Screen().Text.Value(), kept);
  }
  Screen().Calls.clear();
  type(name, "ab");
  EXPECT_EQ(Screen().Calls, "a;ab;done;");
  Screen().Text = "code";
  EXPECT_EQ(name.Text(), "code");

  auto& count = Find<Engine::TextInput>("Count");
  for (const auto& [typed, number] :
       std::vector<std::pair<std::string, int32_t>>{{"12", 12}, {"x", 0}, {"99999999999", 0}}) {
    type(count, typed);
    EXPECT_EQ(Screen().Number.Value(), number);
  }
  EXPECT_EQ(Problems(), "");
}

// Names come in all scripts.
TEST_F(TextBindingsTest, PatternsMatchLettersOfAllScripts) {
  struct Case {
    const char *Pattern, *Replacement, *Typed, *Kept;
  };
  const Case cases[] = {
      {R"([^\\p{L}\\p{M}\\p{N} ]+)", "", "Жанна_7 名前! नमस्ते", "Жанна7 名前 नमस्ते"},
      {R"((\\p{Lu})\\p{Lu}+)", "$1", "ÄÖÜß ЖЖ", "Äß Ж"},
      {R"(\\s+)", "-", "a\u3000b  c", "a-b-c"},
      {"_", "", "\U00020BB7野 \U0001E900\U0001F600", "\U00020BB7野 \U0001E900"},  // letters beyond the first 65,536
      {"[a-", "", "a-b", "a-b"},  // no pattern: what was typed stays, and the log says so
  };
  std::string inputs;
  for (const Case& one : cases) {
    inputs += (inputs.empty() ? R"({ "name": ")" : R"(, { "name": ")") + std::string(one.Typed) +
              R"(", "TextInput": {}, "InputFieldBinding": { "_textCharacterLimit": 0, "_regexPattern": ")" +
              one.Pattern + R"(", "_textRegexReplacement": ")" + one.Replacement + R"(" } })";
  }
  LoadTexts(inputs);
  for (const Case& one : cases) {
    SCOPED_TRACE(one.Pattern);
    Problems();
    auto& input = Find<Engine::TextInput>(one.Typed);
    input.Type(one.Typed);
    App->Frames(2);
    EXPECT_EQ(input.Text(), one.Kept);
    EXPECT_EQ(Problems().empty(), std::string_view(one.Pattern) != "[a-");
  }
}

TEST_F(TextBindingsTest, ADisabledInputIsNotChanged) {
  LoadTexts(
      R"({ "name": "Name", "TextInput": {}, "InputFieldBinding": { "_bindingProperty": "Text", "_onChangeValue": "OnTyped", "_textCharacterLimit": 0 } },
    { "name": "Lost", "InputFieldBinding": { "_bindingProperty": "Text" } })");
  EXPECT_EQ(
      Problems(),
      "InputFieldBinding.HandleCreation failed: MissingError: Lost has no text input for its InputFieldBinding.\n");
  auto& name = Find<Engine::TextInput>("Name");
  auto& binding = Find<Quib::InputFieldBinding>("Name");
  binding.SetEnabled(false);
  name.Type("a.™");
  binding.SetEnabled(true);
  App->Frames(2);
  EXPECT_EQ(name.Text() + Screen().Calls + Screen().Text.Value(), "a.™");
  name.Type("™b");
  App->Frames(2);
  EXPECT_EQ(Screen().Text.Value(), "a™b");
  EXPECT_EQ(Screen().Calls, "a.™b;a™b;");
  name.SetText("x" + std::string(100000, '!') + "y");  // the player pastes a very long text
  App->Frames(2);
  EXPECT_EQ(Screen().Text.Value(), "xy");

  Engine::DestroyNow(name);
  Screen().Text = "z";
  binding.SetEnabled(false);
  EXPECT_EQ(Problems(), "");
}

TEST_F(TextBindingsTest, InputsCanOpenAutomaticallyAndRunCommands) {
  LoadTexts(
      R"({ "name": "Name", "TextInput": {}, "InputFieldBinding": { "_bindingProperty": "Text", "_autofocus": true, "_timeToAutofocus": 0.5 },
      "SubmitInputFieldBinding": { "_methodName": "OnDone" } },
    { "name": "Door", "Button": { "Clicked": [["#Door", "InvokeMethod"]] }, "InvokableCommandBinding": { "_methodName": "OnDone" } })");
  auto& events = Engine::SceneObject::Create("events").Add<Engine::EventSystem>();
  App->Frames(20);
  EXPECT_FALSE(events.Selected());
  App->Frames(8);
  EXPECT_EQ(events.Selected().Get(), &Object("Name"));
  Find<Engine::TextInput>("Name").Type("Jo", false);
  EXPECT_EQ(Screen().Calls, "");
  Find<Engine::TextInput>("Name").Type("");
  EXPECT_EQ(Screen().Calls, "done;");
  Find<Engine::Button>("Door").Clicked.Raise();
  EXPECT_EQ(Screen().Calls, "done;done;");
}

TEST_F(TextBindingsTest, EachTextComponentHasAProxy) {
  LoadTexts(R"({ "name": "Words", "Label": { "Text": "a" } }, { "name": "Name", "TextInput": {} })");
  const auto words = Quib::TextComponentProxyFactory::GetTextComponent(Object("Words"));
  words->SetText(words->Text() + "b");
  words->SetEnabled(false);
  EXPECT_EQ(Text("Words").Text, "ab");
  EXPECT_FALSE(Text("Words").IsEnabled());
  EXPECT_FALSE(Quib::TextComponentProxyFactory::GetTextComponent(Object("Name")));
  EXPECT_FALSE(Quib::InputFieldProxyFactory::GetInputField(Object("Words")));
}

TEST(SafeTrimTest, SpacesOfAllScriptsAreTrimmed) {
  for (const auto& [text, trimmed] : std::vector<std::pair<std::string, std::string>>{
           {"", ""}, {"  ", ""}, {" a b\t", "a b"}, {"\u3000名 前\u00A0", "名 前"}}) {
    EXPECT_EQ(Quib::InputFieldBinding::SafeTrim(text), trimmed);
  }
}

}  // namespace
