#pragma once
#include <utility>

#include "engine/object/Object.h"

/// For a scene that shows one page at a time. A change takes three frames, so that a page is gone before the next one wakes.
template <class Page>
class ScenePages {
public:
    using E_PAGE = Page;
    enum class E_SUB_PHASE_PAGE { LOAD, DRAW_WAIT, DRAW, DELETE };

    E_PAGE ePage = E_PAGE::NONE, eNextPage = E_PAGE::NONE;
    E_SUB_PHASE_PAGE eSubPhasePage = E_SUB_PHASE_PAGE::LOAD;

    void changePage(E_PAGE eNext) {
        eNextPage = eNext;
        eSubPhasePage = E_SUB_PHASE_PAGE::DELETE;
    }

protected:
    ~ScenePages() = default;
    virtual Ref<Object> _makePage(E_PAGE eKind) = 0;

    void _updatePage() {
        if (eSubPhasePage == E_SUB_PHASE_PAGE::DELETE) {
            if (goPage) goPage->destroy();
            eSubPhasePage = E_SUB_PHASE_PAGE::LOAD;
        } else if (eSubPhasePage == E_SUB_PHASE_PAGE::LOAD) {
            _loadPage();
        } else if (goPage) {
            eSubPhasePage = E_SUB_PHASE_PAGE::DRAW;
        }
    }
    void _loadPage() {
        ePage = std::exchange(eNextPage, E_PAGE::NONE);
        goPage = _makePage(ePage);
        eSubPhasePage = E_SUB_PHASE_PAGE::DRAW_WAIT;
    }

private:
    Ref<Object> goPage;
};
