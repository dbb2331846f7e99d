// Pictures with words on them: each language has its own. What it doesn't draw itself is as in English.
//
//   panel->picture(drawnWords(game.locale).coinRain);
#pragma once

#include <string_view>

struct DrawnWords {
    std::string_view locale;

    const char* subtitle = nullptr;  // of the game, below its English title
    // The titles of all screens, a row each
    const char* phoneTitles = "graphics/brontell_menu_titlebars_iphone_10.png";
    const char* tabletTitles = "graphics/brontell_menu_titlebars_ipad_10.png";

    // Headlines
    const char* employeeOfTheDay = "graphics2/brontell_headline_employee_of_the_day_01.png";
    const char* coinRain = "graphics2/brontell_headline_coin-rain_02.png";
    const char* event = "graphics2/brontell_event_headline_en_01.png";
    const char* moreBills = "graphics2/brontell_get_more_02_EN.png";
    const char* drinks = "gym_assets/brontell_energy_drink_headline_EN_01.png";
    const char* training = "gym_assets/training_gym_headline_EN_01.png";
    const char* trainingDone = "gym_assets/training_complete_headline_EN_03.png";

    // Whole panels, where the words that stand on them are drawn
    const char* cloudPanel = "graphics/brontell_cloud_popup_02.png";
    const char* legacyPanel = "migrationgfx/brontell_load_game_data_popup_en_02.png";
    const char* termsPanel = "graphics2/brontell_generic_popup_bg_01.png";
    const char* termsHeadline = "graphics2/brontell_terms_headline_en_01.png";  // null: it is on the panel
    const char* termsLink = nullptr;                                            // null: it is written
    double termsLinkWidth = 0;
};

const DrawnWords& drawnWords(std::string_view locale);
