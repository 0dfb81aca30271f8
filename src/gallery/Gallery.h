#pragma once
#include "engine/object/Component.h"
#include "engine/sound/Sound.h"

/// The scene that shows all widgets in use, laid out like a game: pages behind a footer, a purse, a dialog, sounds.
class Gallery : public Component {
    COMPONENT(Gallery)
public:
    static Ref<Gallery> current() { return Object::findActive<Gallery>(); }
    void start() override;

    /// Shows the page named like the chosen tab.
    void showPage();
    OPERATION(showPage);
    void ask(const Text& title, const Text& question);
    void closeDialog();
    OPERATION(closeDialog);

    void earn(int coins);
    void setPlayerName(const Text& name);

private:
    void playMusic();
    void showCoins(float coins);

    int coins_ = 12480;
    Ref<Sound> click_, cancel_, open_;
};
