using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Corvane.Stages;

/// <summary>Translates SDL's window, mouse, touch and keyboard events.</summary>
public sealed unsafe partial class WindowHost
{
    /// <summary>SDL has this event, but its C# bindings don't yet.</summary>
    const SDL_EventType ReminderClicked = (SDL_EventType)0x1500;

    readonly SDL_Cursor*[] cursors = new SDL_Cursor*[3];
    Cursor cursor;

    void Take(in SDL_Event next)
    {
        if (next.Type == wakeEvent || IsPressElsewhere(next)) return;
        stage.NoteEvent();
        var input = stage.Input;
        switch (next.Type)
        {
            case var type when type == startEvent:
                ComeBack();
                break;
            case ReminderClicked:
                BringToFront();
                break;
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                if (HasLostWindow || Closes) End();
                // The program asks the player something. Like a click on a reminder, that ends a pause.
                else Push(ReminderClicked);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                // .NET remembers the time zone, but the player may have travelled.
                TimeZoneInfo.ClearCachedData();
                TellFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                TellFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED when !paused:
                paused = true;
                stage.TellPause(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED:
                unseen = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                unseen = false;
                stage.Changes.Picture();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                FollowScale();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                input.MouseLeft();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.MouseMoved(Place(next.motion.x, next.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when ButtonOf(next) is { } button:
                input.MousePressed(button, Place(next.button.x, next.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when ButtonOf(next) is { } button:
                input.MouseReleased(button, Place(next.button.x, next.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                var notches = new Vector2(next.wheel.x, next.wheel.y);
                if (OperatingSystem.IsMacOS()) notches = new(FullNotches(notches.X), FullNotches(notches.Y));
                // On macOS, only a touchpad reports fractions. On Windows it is reported as a fine wheel, at the right speed, and on X11 as a plain one.
                var onTouchpad = fingersScroll || (OperatingSystem.IsMacOS() && notches != Vector2.Round(notches));
                input.Wheeled(Place(next.wheel.mouse_x, next.wheel.mouse_y), notches, next.wheel.timestamp / 1e9, onTouchpad);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                input.FingerPressed((long)next.tfinger.fingerID, FingerPlace(next));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                input.FingerMoved((long)next.tfinger.fingerID, FingerPlace(next));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                input.FingerReleased((long)next.tfinger.fingerID, FingerPlace(next), taken: next.Type == SDL_EventType.SDL_EVENT_FINGER_CANCELED);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when KeyOf(next.key.key) is { } key:
                input.KeyPressed(key, ModifiersOf(next.key.mod), next.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP when KeyOf(next.key.key) is { } key:
                input.KeyReleased(key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Typed(next.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                speaker?.Lose();
                break;
        }
    }

    void TellFocus(bool focused)
    {
        stage.TellFocus(focused);
        // On Wayland, the title bar shows it only with the next picture.
        stage.Changes.Picture();
    }

    /// <summary>
    /// Whether the event shows that the window is not minimised, or asks for its return. On Wayland, SDL reports it as minimised as soon as that is
    /// requested, though the compositor may ignore the request, or bring the window back without a word.
    /// </summary>
    bool EndsPause(in SDL_Event next) => next.Type switch
    {
        SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED => true,
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_FINGER_DOWN => !IsPressElsewhere(next),
        // The key that minimised the window may still be held.
        SDL_EventType.SDL_EVENT_KEY_DOWN => !next.key.repeat,
        // Other systems report the return, and may focus a window that stays minimised. A focus that is lost again proves nothing.
        SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED => IsOnWayland && SDL_GetKeyboardFocus() == window,
        var type => type == startEvent || type == ReminderClicked,
    };

    /// <summary>Whether a press missed the window: macOS also reports clicks on the title bar and the Dock, and fingers that lie on a touchpad.</summary>
    static bool IsPressElsewhere(in SDL_Event next) => next.Type switch
    {
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN => next.button.windowID == 0,
        SDL_EventType.SDL_EVENT_FINGER_DOWN => next.tfinger.windowID == 0,
        _ => false,
    };

    /// <summary>Counts each turn of a wheel as whole notches: macOS slows it down, to a tenth of one at first. What fingers scroll stays as it is.</summary>
    static float FullNotches(float notches)
    {
        // A wheel gives 65536ths. Fingers give tenths, or halves and quarters of tenths, which are 65536ths only where they are whole eighths.
        var isWheel = float.IsInteger(65536 * notches) && !float.IsInteger(8 * notches);
        return isWheel ? MathF.CopySign(MathF.Ceiling(MathF.Abs(notches)), notches) : notches;
    }

    /// <summary>Brings the window to the front for a second start, and opens its link.</summary>
    void ComeBack()
    {
        var links = instance.TakeLinks();
        if (links.Count == 0) return;
        BringToFront();
        links.ForEach(OpenLink);
    }

    /// <summary>Shows the window before all others, minimised or not.</summary>
    void BringToFront()
    {
        if (IsOnX11) Activate();
        else if (IsOnWayland) ShowAnew();
        else
        {
            if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
            SDL_RaiseWindow(window);
        }
    }

    /// <summary>Whether the window is gone, and with it the player who could answer a question.</summary>
    bool HasLostWindow => isDestroyed || (IsOnWayland && wl_display_get_error(WaylandDisplay) != 0);

    /// <summary>Ends the program once everything is saved.</summary>
    void End()
    {
        closed = true;
        stage.BeginEnd();
        stage.TellFocus(false);
        stage.TellPause(true);
        stage.TellQuit();
    }

    void Resume()
    {
        paused = false;
        TimeZoneInfo.ClearCachedData();
        stage.TellPause(false);
        stage.Changes.Picture();
    }

    /// <summary>From the window system's units, down positive, to pixels, up positive.</summary>
    Vector2 Place(float x, float y) => new(x * PointSize, pixelSize.Y - y * PointSize);

    Vector2 FingerPlace(in SDL_Event next) => new Vector2(next.tfinger.x, 1 - next.tfinger.y) * pixelSize;

    /// <summary>Enables text input (IME or on-screen keyboard) only while a text field has the focus.</summary>
    void ListenForText()
    {
        var wanted = stage.Input.Focus is TextField;
        if (wanted == SDL_TextInputActive(window)) return;
        if (wanted) SDL_StartTextInput(window);
        else SDL_StopTextInput(window);
    }

    void ShowCursor()
    {
        if (cursor == stage.Input.Cursor) return;
        cursor = stage.Input.Cursor;
        if (cursors[(int)cursor] == null)
        {
            cursors[(int)cursor] = SDL_CreateSystemCursor(cursor switch
            {
                Cursor.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                Cursor.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            });
        }
        SDL_SetCursor(cursors[(int)cursor]);
    }

    static MouseButton? ButtonOf(in SDL_Event next) => next.button.Button switch
    {
        SDLButton.SDL_BUTTON_LEFT => MouseButton.Left,
        SDLButton.SDL_BUTTON_RIGHT => MouseButton.Right,
        SDLButton.SDL_BUTTON_MIDDLE => MouseButton.Middle,
        _ => null,
    };

    static Modifiers ModifiersOf(SDL_Keymod held)
    {
        var command = OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;
        return ((held & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? Modifiers.Shift : 0) |
            ((held & command) != 0 ? Modifiers.Command : 0) |
            ((held & SDL_Keymod.SDL_KMOD_ALT) != 0 ? Modifiers.Alt : 0);
    }

    static Key? KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        // Android's own back key, and the one of some mice and keyboards.
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        _ => null,
    };
}
