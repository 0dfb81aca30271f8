/*
 * Goes to my page when its button is tapped while drawn.
 */
#include "quest/select/QuestSelect.h"

#include "home/HomePages.h"

REGISTER(QuestSelect)

void QuestSelect::onClick(Object* button) {
    if (isDraw() && button->name() == "PresentBtn(DS)") home().changePage(Home::MY_PAGE);
}
