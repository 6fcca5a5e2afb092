/*
 * Runs the gallery's frame: a list of pages, and a stage on which the chosen page's view is made.
 * ShowGallery starts loading the texts, creates the view under the interface's root and ties the
 * back key to it. OnPage and OnBack then switch between two states, list or stage, and ShowList
 * keeps the three nodes in step.
 */
#include "app/gallery/gallery.h"

#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/ui/picture.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/ui/smart_text.h"

namespace app {

using namespace engine;

namespace {

struct Page {
    const char* title;
    const char* about;
    const char* icon;
    const char* view;
};

// A row's place here is the index that both the list's filler and OnPage receive. The last column
// is the name given to Views::Create as plain text, so the compiler can't notice a misspelt one.
constexpr Page Pages[] = {
    {"Text", "Tags, languages, emoji, outlines", "iconLanguage", "TextPage"},
    {"Pictures", "Nine slices, tiles, fills, materials", "iconCamera", "PicturesPage"},
    {"Sprites", "All that views can name", "iconSearch", "SpritesPage"},
    {"Layout", "Rows, columns, grids, anchors", "iconMenu", "LayoutPage"},
    {"Tiles", "Heroes and items in every state", "iconBag", "TilesPage"},
    {"Hero pieces", "Cards, skills, emblems, slots", "iconShield", "HeroPiecesPage"},
    {"Clubs", "Badges and rows of players", "iconRanking", "ClubsPage"},
    {"List", "A grid of 10,000 cells", "iconFriends", "ListPage"},
    {"Buttons", "Clicks, holds, waiting, states", "iconPower", "ButtonsPage"},
    {"Fields", "Writing and the keyboard's place", "iconKeyboard", "FieldsPage"},
    {"Values", "Sliders, bars, switches", "iconSettings", "ValuesPage"},
    {"Masks", "Rectangles, shapes, opacity", "iconEye", "MasksPage"},
    {"Tweens", "Every easing", "iconFast", "TweensPage"},
    {"Animations", "States, timelines, their calls", "iconPlay", "AnimationsPage"},
    {"Figures", "Heroes, enemies and their moves", "iconSword", "FiguresPage"},
    {"Effects", "Particles", "iconBolt", "EffectsPage"},
    {"Sounds", "Everything that can be heard", "iconSound", "SoundsPage"},
    {"Transitions", "Popups that come and go", "iconShare", "TransitionsPage"},
    {"Textures", "Drawing into a picture", "iconCopy", "TexturePage"},
    {"Kit", "Frames and pieces of the game's screens", "iconHome", "KitPage"},
};

Task<> LoadTexts() {
    const Task<> loaded = foundation::LocalizationManager::Initialize();
    co_await loaded;
    // Labels are connected only after the awaited initialization has ended.
    foundation::ConnectLabels();
}

}  // namespace

class GalleryEntry : public Widget {
public:
    Ref<Label> title, about;
    Ref<Picture> icon;
};
ELEMENT(GalleryEntry, Widget, title, about, icon)

class GalleryView : public Widget {
public:
    Ref<Label> title;
    Ref<Node> stage, back;
    Ref<ListView> pages;

    void OnCreated() override {
        pages->Show<GalleryEntry>(std::size(Pages), [](GalleryEntry& entry, int index) {
            const Page& page = Pages[index];
            entry.title->SetText(page.title);
            entry.about->SetText(page.about);
            entry.icon->SetSpriteKey(page.icon);
        });
        // Starts in the list state by the same path that the back key takes, so the view file
        // needn't have the right nodes switched on.
        OnBack();
    }

    void OnPage(int index) {
        const Page& page = Pages[index];
        // Nothing clears the stage here. That works because the list, from which pages are chosen,
        // is hidden while one is open, and OnBack empties the stage before showing it again.
        Views::Current().Create(page.view, *stage);
        title->SetText(page.title);
        ShowList(false);
    }

    void OnBack() {
        // Destroys the page rather than hiding it, so each visit starts with a new one.
        stage->DestroyChildren();
        title->SetText("Gallery");
        ShowList(true);
    }

private:
    // The back button and the stage go together, and the list is their opposite.
    void ShowList(bool shown) {
        pages->SetVisible(shown);
        back->SetActive(!shown);
        stage->SetActive(!shown);
    }
};
ELEMENT(GalleryView, Widget, title, stage, back, pages, OnPage, OnBack)

void ShowGallery(Views& views, Ui& ui) {
    // Not awaited: the gallery is created without waiting for the texts.
    LoadTexts().Forget();
    auto& gallery = views.Create<GalleryView>(ui.Root());
    ui.Keys()
        .BackPressed()
        .Subscribe([view = Ref<GalleryView>(&gallery)] {
            if (view) view->OnBack();
        })
        .Detach();
}

}  // namespace app
