/*
 * Gives the friends menu its button handlers. Four of them call the private open() with a fixed
 * FriendMode; openList() casts a plain number instead, which therefore has to be a value of that
 * enum. onPageStart() writes the labels and starts the request behind the count of waiting
 * players.
 */
#pragma once
#include "core/Enumerations.h"
#include "home/PageBase.h"

/// The way to friends, sent and received requests, and the search.
class FriendMenu : public PageBase {
    COMPONENT(FriendMenu)
public:
    void onPageStart() override;

    void OnListButtonClick() { open(FriendMode::List); }
    OPERATION(OnListButtonClick);
    void OnApplyButtonClick() { open(FriendMode::Apply); }
    OPERATION(OnApplyButtonClick);
    void OnReservationButtonClick() { open(FriendMode::Reservation); }
    OPERATION(OnReservationButtonClick);
    void OnSearchButtonClick() { open(FriendMode::Search); }
    OPERATION(OnSearchButtonClick);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    /// Any list, by its number in `FriendMode`.
    void openList(int mode) { open(FriendMode(mode)); }
    OPERATION(openList);
    void onClick(Ref<Object>) {}
    OPERATION(onClick);

    void setLabelText(std::string_view name, const Text& text);

private:
    void SetMenu();
    void _onGetUserFriendAPI(bool success);
    void open(FriendMode mode);
};
