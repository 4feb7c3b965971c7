#include "app/samples/Shelf.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/ui/Controls.h"

namespace Samples {

DESCRIBE(Book, void, Title, Text, Source);
DESCRIBE(BookList, Engine::DataAsset, Books);
// What scene files can use by name: authored fields and commands. State that only exists at run time isn't listed.
DESCRIBE(Shelf, Engine::Component, _books, _row, _list, _count, _title, _text, _source, OnPutBackClicked, OnCardOpened);

void Shelf::HandleSceneStart() {
  for (size_t i = 0; i < _books->Books.size(); ++i) {
    Engine::SceneObject& row = Engine::Copy(_row, _list);
    row.Name = _books->Books[i].Title;
    row.Find<Engine::Button>()->Clicked.Add(Engine::Bind(this, [this, i] { Open(i); }));
    _rows.push_back(row.Find<Engine::Label>());
    _rows.back()->Text = "  " + row.Name;
  }
  _isRead.resize(_rows.size());
  ShowCount();
}

void Shelf::Open(size_t index) {
  const Book& book = _books->Books[index];
  _opened = index;
  _title->Text = book.Title;
  _text->Text = book.Text;
  _source->Text = book.Source;
  Owner().Find<Engine::Animator>()->SetTrigger("Open");
}

void Shelf::OnCardOpened() {
  _isRead[_opened] = true;
  _rows[_opened]->Text = "* " + _title->Text;
  ShowCount();
}

void Shelf::OnPutBackClicked() { Owner().Find<Engine::Animator>()->SetTrigger("Close"); }

void Shelf::ShowCount() {
  _count->Text = Engine::Format("{0} of {1} read", std::ranges::count(_isRead, true), _rows.size());
}

}  // namespace Samples
