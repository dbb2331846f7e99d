// A player comes back to his factory and wants to earn something: the tables can be freed, taps and harvests
// bring coins, and everybody works.
#pragma once

class Monkey;

void inspectFactory(Monkey& monkey);
