#pragma once

/// Steps of a loading process, for screens that keep their own.
class Loading {
public:
    enum E_PHASE { WAIT, LOADING, FADE_IN, FADE_OUT };
    E_PHASE ePhase = WAIT;

    void init() { ePhase = WAIT; }
    void update() {}
};
