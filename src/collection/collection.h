// The collection: everybody who ever worked here, and all that came out of presents. It opens from the menu,
// and by itself when a present arrives.
#pragma once

#include <memory>

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;
class Album;

class Collection : public View {
  public:
    explicit Collection(Scene& scene);
    ~Collection() override;

    void open();
    /** Whatever a present brought stays. */
    void close();
    /** A present with so many things. They are the player's, and saved, before it is shown. */
    void giveCollectionReward(int count);
    /** A present is on its way: its pictures are read before it opens. */
    void prepare();

    stage::Signal<> closed;
    stage::Signal<> productsFound;

    std::unique_ptr<Album> album;  // while it is open

  private:
    Scene& scene_;
};
