#pragma once
#include "engine/object/Callback.h"
#include "engine/object/Component.h"

class CardSprite;
class UserCard;
struct U_STATUS;

/// What the card list is used for. It also tells the card's detail which screen to bring back.
enum class CardListType {
    CardBook, CardBox,
    CardLimitBreak, CardLimitBreakConfirm, CardLimitBreakSelect, CardSelect, CardSell,
    CardStrengthen, CardStrengthenConfirm, CardStrengthenSelect,
    CardPower, CardPowerConfirm, CardPowerSelect,
    EditDeck, EditDeckMulti, EditDeckSelect, DeckSelect,
    PvPEditDeck, PvPEditDeckMulti, PvPEditDeckSelect, PvPMenu,
    RaidEditDeck, RaidEditDeckMulti, RaidEditDeckSelect, RaidMenu, RaidCardList, RaidDeckSelect, RaidUseCardList,
};

/// A page that works with the card list: a deck editor or a page that makes cards stronger. Its component derives from this and
/// overrides what concerns it; the list finds it by the name of its object.
struct CardListUser {
    virtual void SetActive(bool isActive) = 0;  // slides in or out
    virtual void onSelectCardTap(const Ref<Object>&) {}  // on a cell, while the base card is chosen
    virtual void onCardTap(const Ref<Object>&) {}        // on a cell, while materials or a deck's cards are chosen
    virtual void onDeckMultiSelectFooterOkButtonClick() {}
    /// The list's back button has brought it in again: an editor takes the footer back, the others rebuild themselves.
    virtual void onBackFromCardList() {}
    /// Of a deck editor: the cost that a selection may reach. That of a match deck tells what its present cards leave.
    virtual int costToSpend() { return 0; }
    virtual bool holdsCard(int) const { return false; }  // the match deck that is being edited has this owned card
};

/// A window that makes room for the card list or a card's detail, and comes back afterwards.
struct CardListWindow {
    virtual void OpenWindow() = 0;
    virtual void CloseWindow() = 0;  // unseen, but still there
    virtual void SetFilter(bool) {}  // the darkness behind it
};

/// The screens around the card list, by the names of their objects. One that isn't there is skipped.
///
///     if (CardListUser* editor = CardScreens::user(CardScreens::deckEdit)) editor->SetActive(true);
namespace CardScreens {
inline constexpr char cardList[] = "CardList", cardDetail[] = "CardDetail";
inline constexpr char mix[] = "CardMix", limitBreak[] = "CardLimitBreak", power[] = "CardPower";
inline constexpr char deckEdit[] = "DeckEdit", pvpDeckEdit[] = "PvPDeckEdit";
inline constexpr char raidDeckSelect[] = "Win_GuildRaidDeckSelect";  // both a user and a window
inline constexpr char raidUseCardList[] = "Win_GuildRaidUseCardList", questSelect[] = "Win_QuestSelect";

// For use inside one call.
CardListUser* user(std::string_view name);
CardListWindow* window(std::string_view name);
/// The name of the page that a list of this type works for; empty if it stands alone.
std::string_view userOf(CardListType type);

/// Into the view, or out of it to the right.
void slide(Object& screen, bool isActive);
/// The object of that name, made out of "Graphics/Card/Prefab/" + name if there is none, below header and footer of the home
/// scene. None without such a template.
Ref<Object> findOrMake(const Text& name);
Ref<Object> lay(const Text& path);  // a new one out of that template
/// Puts a detail in front of all, its "Background" as large as the screen.
void coverScene(Object& screen, bool keepsFooter);
/// The page that is to hear when a button of the footer has led elsewhere.
void takeFooter(Callback<void(const Text&)> onEndTap);
void enableFooter(bool isEnabled = true);

/// The first of that name at any depth: screens arrange the same things each in its own way.
Ref<Object> part(const Object& screen, std::string_view name);
/// Writes into the first label on or below an object; nothing without either.
void setLabelText(const Ref<Object>& obj, const Text& text);
/// Fills the labels at paths below an object with the texts of ids.
void setCaptions(const Ref<Object>& parent, std::initializer_list<std::pair<const char*, const char*>> captions);
void show(const Ref<Object>& obj, bool isShown);  // nothing without the object
void setText(const Ref<Object>& parent, std::string_view path, const Text& text);
void enable(const Ref<Object>& button, bool isEnabled);
/// Binds a card to a cell outside the list and shows it with its attribute. Without a card the cell is an empty slot.
void showCard(CardSprite& cell, const Ref<UserCard>& card, bool isLarge, float iconSize);
/// Called once a hold, in the place of whoever listened before.
void onLongPress(const Ref<Object>& obj, Callback<void()> action);
void playClick();  // of the home scene, if that is there
}  // namespace CardScreens
