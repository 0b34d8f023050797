/*
 * Small dialogs with which the level editor adds ropes, plug places and hangers or sets the lock.
 * Each is opened from MenuEditor, and its button checks what was typed through Read or Inputs
 * before it hands anything to a manager. A bad field ends the handler early with the panel still
 * open, so the player can correct it; otherwise the panel closes itself.
 */
namespace ZedovaVuvavuMiniGame;

/// <summary>A small panel of the editor, with something behind it that catches all other touches.</summary>
public abstract class EditorPanel<T> : MenuAbs<T> where T : EditorPanel<T>
{
    public SceneObject _curtainGO = null!;

    public override void Open()
    {
        base.Open();
        _curtainGO.SetActive(true);
    }

    public override void Close()
    {
        base.Close();
        _curtainGO.SetActive(false);
    }

    public void HandleBtnClose_Click() => Close();

    /// <summary>False when something else was typed.</summary>
    protected static bool Read(Toggle toggle, InputField input, int otherwise, int least, int most, out int number)
    {
        // With the toggle off the field isn't looked at and this stands. With it on, Inputs.Whole
        // overwrites it even when it fails, so callers must not use the number after false.
        number = otherwise;
        return !toggle.IsOn || Inputs.Whole(input, least, most, out number);
    }

    /// <summary>
    /// Colours count from 0, so with 6 materials the highest number that may be typed is 5.
    /// Level.FindFault holds a saved level to the same range.
    /// </summary>
    protected static int LastColor => ZedovaVuvavuGame.ropeManager._materialRopeColors.Length - 1;
}

public sealed class MenuAddRope : EditorPanel<MenuAddRope>
{
    public InputField _colorID = null!, _explosionCountdown = null!;
    public Toggle _colorIDToggle = null!, _explosionCountdownToggle = null!;

    public void HandleSelectRope_Click()
    {
        if (ZedovaVuvavuGame.ropeManager.ropes.Count < GameConfig.MostRopes)
        {
            // The colour is read first, and the countdown only if that was good, so one field
            // shakes at a time. A countdown of -1, also taken when its toggle is off, means no
            // bomb.
            if (!Read(_colorIDToggle, _colorID, 0, 0, LastColor, out var color)
                || !Read(_explosionCountdownToggle, _explosionCountdown, -1, -1, 99, out var countdown)) return;
            ZedovaVuvavuGame.ropeManager.AddRope(color, new(), countdown);
        }

        Close();
    }
}

public sealed class MenuAddPlugPlace : EditorPanel<MenuAddPlugPlace>
{
    public InputField _colorID = null!;
    public Toggle _colorIDToggle = null!;

    public void HandleSelectPlugPlace_Click()
    {
        // A full yard closes the panel without adding; a wrong colour leaves it open.
        if (ZedovaVuvavuGame.plugPlacesManager.plugPlaces.Count >= GameConfig.MostPlugPlaces) Log.Info("已达到上线 无法添加");
        else if (Read(_colorIDToggle, _colorID, 0, 0, LastColor, out var color)) ZedovaVuvavuGame.plugPlacesManager.AddPlugPlace(color);
        else return;
        Close();
    }
}

public sealed class MenuAddHanger : EditorPanel<MenuAddHanger>
{
    public InputField _ID = null!, _Hight = null!;
    public Toggle _IDToggle = null!, _HightToggle = null!;

    public void HandleSelectHanger_Click()
    {
        // Stays 0 when the height toggle is off.
        var height = 0f;
        if (!Read(_IDToggle, _ID, 0, 0, ZedovaVuvavuGame.hangerManager._hangerPref.Count - 1, out var number)
            || (_HightToggle.IsOn && !Inputs.Broken(_Hight, 0, 10, out height))) return;
        ZedovaVuvavuGame.hangerManager.InstantiateNewHanger(number, new(0, height, 0));
        Close();
    }
}

public sealed class MenuLockRope : EditorPanel<MenuLockRope>
{
    private Vector3 tarPos;

    public InputField _lockedIndexsText = null!, _keyIndexText = null!, _LockPos = null!;
    public Toggle _lockedToggle = null!;

    public void HandleSelectLock_Click()
    {
        var ropes = ZedovaVuvavuGame.ropeManager;
        if (_lockedToggle.IsOn)
        {
            // The locked list may have any length but not be empty, since an empty field holds one
            // part that is no number. The place needs three numbers; further ones are ignored.
            if (!Inputs.Numbers(_lockedIndexsText, -1, out var locked) || !Inputs.Whole(_keyIndexText, 0, GameConfig.MostRopes, out var key)
                || !Inputs.Numbers(_LockPos, 3, out var place)) return;
            // The numbers come as floats, and the cast cuts off fractions: "1, 1.5, 2" gives ropes
            // 1 and 2.
            var indices = locked.Select(number => (int)number).Distinct().ToList();
            // Each number must be that of a rope in sight, and the rope with the key can't be
            // among those it unlocks.
            if (!ropes.ropes.ContainsKey(key) || indices.Contains(key) || !indices.TrueForAll(ropes.ropes.ContainsKey))
            {
                World.Sounds.Play("error");
                return;
            }

            // A level has one lock: what an older one held could never be freed.
            ropes.ClearLocks();
            ropes.SetLocks(indices, key);
            tarPos = new(place[0], place[1], place[2]);
            ZedovaVuvavuGame.lockManager.InstantiateNewLocker(key, tarPos);
        }
        else ropes.ClearLocks();

        Close();
    }
}
