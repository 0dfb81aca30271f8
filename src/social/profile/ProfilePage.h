#pragma once
#include "home/HomePages.h"

/// What the profile and its two editing pages share. Each goes out first and then changes the page, and none leaves the player's
/// character or her stand behind.
class ProfilePage : public PageBase {
    COMPONENT(ProfilePage)
public:
    static constexpr char CHARACTER_OBJECT[] = "ProfileCharacter";

    void OnBackButtonClick() { leaveBy(isBackButton); }
    OPERATION(OnBackButtonClick);

    void onPageEnd() override;
    void onDestroy() override;

protected:
    /// Where its buttons have led; NONE if something else has ended it.
    virtual Home::E_PAGE destination() const { return isBackButton ? Home::PROFILE : Home::NONE; }

    void leaveBy(bool& button);  // if the page takes taps
    void leaveFromDialog(bool& button);
    void write(std::string_view path, const Text& text);

    bool isBackButton = false;
};
