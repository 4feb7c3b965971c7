#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/ui/Graphic.h"

// The classes behind the sample scene Assets/Samples/shelf. They show the minimum of code that a screen needs.
namespace Samples {

struct Book {
  std::string Title, Text, Source;
  RECORD(Book)
};
struct BookList : Engine::DataAsset {
  std::vector<Book> Books;
  DESCRIBED(BookList)
};

// Shows a list of books and, on a card, the one that was tapped.
class Shelf : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void OnPutBackClicked();
  void OnCardOpened();  // called by the card's animation; from then on the book counts as read

 private:
  void Open(size_t index);
  void ShowCount();

  Engine::Ref<BookList> _books;
  Engine::Ref<Engine::SceneObject> _row;  // a template
  Engine::Ref<Engine::SceneObject> _list;
  Engine::Ref<Engine::Label> _count, _title, _text, _source;

  std::vector<Engine::Ref<Engine::Label>> _rows;
  std::vector<bool> _isRead;
  size_t _opened = 0;
  DESCRIBED(Shelf)
};

}  // namespace Samples
