#include "app/samples/ShelfStory.h"

#include <algorithm>
#include <cmath>
#include <ostream>

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Text.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollView.h"

namespace {

// A screen of 1280 by 720 pixels in letters of 16 by 60.
class LetterScreen {
 public:
  LetterScreen() : _lines(_height, std::u16string(_width, u' ')) {
    for (Engine::Canvas* canvas : Engine::Scenes::FindAll<Engine::Canvas>())
      Draw(canvas->Owner(), {0, 0, _width, _height});
  }
  std::string Text() const {
    std::string text;
    for (const std::u16string& line : _lines)
      text += Engine::FromUtf16(line.substr(0, line.find_last_not_of(u' ') + 1)) + "\n";
    return text;
  }

 private:
  struct Box {
    int Left, Top, Right, Bottom;  // the last two lie outside
  };
  static constexpr int _width = 80;
  static constexpr int _height = 12;

  static Box BoxOf(const Engine::UiRect& rect) {
    auto corners = rect.WorldCorners();
    auto column = [](float x) { return int(std::lround(x / 16)); };
    auto line = [](float y) { return _height - int(std::lround(y / 60)); };
    return {column(corners[0].X), line(corners[2].Y), column(corners[2].X), line(corners[0].Y)};
  }

  void Draw(Engine::SceneObject& object, Box window) {
    auto group = object.Find<Engine::CanvasGroup>();
    if (group && group->Alpha < 0.5f) return;
    const Box box = BoxOf(*object.Find<Engine::UiRect>());
    if (auto image = object.Find<Engine::Image>(); image && image->Color.A > 0) DrawFrame(box, window);
    if (auto label = object.Find<Engine::Label>()) DrawText(*label, box, window);
    if (object.Find<Engine::Mask>()) {
      window = {std::max(box.Left, window.Left), std::max(box.Top, window.Top), std::min(box.Right, window.Right),
                std::min(box.Bottom, window.Bottom)};
    }
    for (Engine::SceneObject* child : object.Children()) {
      if (child->IsActive()) Draw(*child, window);
    }
  }

  void Put(int column, int line, char16_t letter, const Box& window) {
    const bool isSeen = column >= window.Left && column < window.Right && line >= window.Top && line < window.Bottom;
    if (isSeen) _lines[size_t(line)][size_t(column)] = letter;
  }

  void DrawFrame(const Box& box, const Box& window) {
    for (int line = box.Top; line < box.Bottom; ++line) {
      for (int column = box.Left; column < box.Right; ++column) {
        const bool isLeft = column == box.Left;
        const bool isRight = column == box.Right - 1;
        const bool isTop = line == box.Top;
        const bool isBottom = line == box.Bottom - 1;
        char16_t letter = isTop || isBottom ? u'─' : isLeft || isRight ? u'│' : u' ';
        if (isLeft && isTop) letter = u'╭';
        if (isRight && isTop) letter = u'╮';
        if (isLeft && isBottom) letter = u'╰';
        if (isRight && isBottom) letter = u'╯';
        Put(column, line, letter, window);
      }
    }
  }

  void DrawText(const Engine::Label& label, const Box& box, const Box& window) {
    std::u16string rest = Engine::ToUtf16(label.PlainText());
    const size_t width = size_t(std::max(box.Right - box.Left, 1));
    for (int line = box.Top; !rest.empty(); ++line) {
      size_t length = rest.size();
      if (length > width) length = std::min(rest.rfind(u' ', width), width);
      const int spare = int(width - length);
      const int indent = label.Alignment.ends_with("Left") ? 0 : label.Alignment.ends_with("Right") ? spare : spare / 2;
      for (size_t i = 0; i < length; ++i) Put(box.Left + indent + int(i), line, rest[i], window);
      rest.erase(0, length);
      rest.erase(0, std::min(rest.find_first_not_of(u' '), rest.size()));
    }
  }

  std::vector<std::u16string> _lines;
};

// What somebody does who has found the shelf.
struct Player {
  Engine::Application& App;
  std::ostream& Out;

  void Look(const std::string& words) const { Out << "\n" << words << "\n\n" << LetterScreen().Text(); }

  void Tap(std::string_view name) const {
    auto object = Engine::Scenes::FindObject(name);
    if (!object) throw Engine::MissingError("There is no " + std::string(name) + " to tap.");
    Engine::EventSystem::Tap(*object);
    App.Frames(25);  // half a second
  }

  // With a flick, and then waits for the list to come to rest.
  void Scroll(std::string_view name) const {
    auto list = Engine::Scenes::FindObject(name)->Find<Engine::ScrollView>();
    Engine::Vector2 finger{300, 150};
    Engine::Input::Press(finger);
    for (int i = 0; i < 6; ++i) {
      App.Frame();
      Engine::Input::Move(finger += {0, 30});
    }
    Engine::Input::Release();
    App.Frame();
    App.FramesUntil([list] { return list->Velocity == Engine::Vector2(); });
  }
};

}  // namespace

void TellShelf(std::ostream& out) {
  Engine::Application app({.FirstScene = "shelf"});
  app.Start();
  app.Frame();
  const Player player{app, out};
  player.Look("Nobody has drawn this screen yet, but it is there. You find a shelf:");
  player.Tap("The Friend Who Left");
  player.Look("You take down a book. It slides in from the right, and counts as read when it has arrived:");
  player.Tap("PutBack");
  player.Scroll("List");
  player.Look("You put it back and give the list a push. It coasts, and comes to rest at its end:");
  player.Tap("The Last Book");
  player.Look("One more:");
  out << "\n"
         "All of it ran frame by frame, with a finger that pressed, moved and let go.\n"
         "The scene is Assets/Samples/shelf, its code app/samples/Shelf.cpp, its test "
         "tests/engine/SampleSceneTest.cpp.\n";
}
