namespace Quorlane.Client.Ui;

/// <summary>Functions for screens: for parts of a layout, for buttons, and for the colours of values that rise or fall.</summary>
public static class UIUtility
{
    // Colours for text on a dark background. On light paper, use the colours "good" and "bad" of the theme instead.
    public const string PARAM_STAT_COLOR_TAG = PARAM_UP_COLOR_TAG;
    public const string PARAM_UP_COLOR_TAG = "#45F8FFFF";
    public const string PARAM_DOWN_COLOR_TAG = "#FF7A6EFF";
    public const string PARAM_METAL_UP_COLOR_TAG = "#45F8FFCC";
    public const string PARAM_EVEN_COLOR_TAG = "#708CA0FF";
    public const string PARAM_DEF_COLOR_TAG = "#FFFFFFFF";
    public const string PARAM_ITEM_UP_COLOR_TAG = "#00FFFFFF";
    public const string PARAM_ITEM_DOWN_COLOR_TAG = "#FF0000FF";

    const string PARENTOBJ_ERROR = "ParentObj null Obj Error", OBJ_ERROR = "Find Null Obj Error", GETCOMPONENT_ERROR = " lacks the component ";

    /// <summary>Returns the first object with this name below another object. Inactive objects are found too.</summary>
    public static SceneObject? FindRecursive(SceneObject obj, string name) => obj.Find(name);
    public static T? FindRecursive<T>(SceneObject obj, string name) where T : class => obj.Find(name)?.Get<T>();

    /// <summary>Returns the first object with this name below another object. Writes a warning to the log if there is none.</summary>
    public static SceneObject? SafeFindRecursive(SceneObject? parentObj, string objectName)
    {
        var found = parentObj?.Find(objectName);
        DebugSystem.EngineAssert(found != null, parentObj == null ? PARENTOBJ_ERROR : objectName + OBJ_ERROR);
        return found;
    }

    public static T? SafeGetComponent<T>(SceneObject? obj) where T : class
    {
        var found = obj?.Get<T>();
        DebugSystem.EngineAssert(found != null, obj == null ? PARENTOBJ_ERROR : obj.Name + GETCOMPONENT_ERROR + typeof(T).Name);
        return found;
    }

    public static T? FindRecursiveSafeGetComponent<T>(SceneObject? parentObj, string objectName) where T : class =>
        SafeGetComponent<T>(SafeFindRecursive(parentObj, objectName));

    /// <summary>Returns the component of this type from an object. Adds it if the object has none.</summary>
    public static T? SetComponent<T>(SceneObject? obj) where T : Component, new()
    {
        DebugSystem.EngineAssert(obj != null, "SetComponentFind Null Obj Error");
        return obj?.GetOrAdd<T>();
    }

    /// <summary>Returns the components of this type from the direct children of an object.</summary>
    public static T[] GetComponentsInChildrenWithoutchildren<T>(SceneObject self) where T : class =>
        [.. self.Children.Select(child => child.Get<T>()).OfType<T>()];

    public static T[] GetComponentsInChildrenWithoutchildren<T>(Component self) where T : class => GetComponentsInChildrenWithoutchildren<T>(self.Object);
    public static SceneObject[] GatSceneObjectsInChildren(SceneObject obj, bool includeInactive) => [.. obj.Tree(includeInactive)];
    public static SceneObject FindRootParent(SceneObject obj) => obj.Root;

    /// <summary>Puts the path of an object before the given path. Returns the topmost parent of the object.</summary>
    public static SceneObject FindRootParentPathName(SceneObject obj, ref string pathName)
    {
        pathName = pathName == "" ? obj.Path : $"{obj.Path}/{pathName}";
        return obj.Root;
    }

    /// <summary>Replaces all actions that code has added to an event. An action that the layout has set stays.</summary>
    public static UiEvent? SetEventListener(UiEvent? @event, Action? action)
    {
        DebugSystem.EngineAssert(@event != null && action != null, "SetEventListener needs an event and an action.");
        if (@event == null || action == null) return null;
        @event.ClearListeners();
        @event.Add(action);
        return @event;
    }

    /// <summary>Returns the reading in kana for a name with kanji. Everyone can read other names, so the result is then empty.</summary>
    public static string GetReading(string name, string kana) => name.Any(letter => letter is '々' or >= '\u3400' and <= '\u9fff') ? kana : "";

    /// <summary>Returns the part of an object's name after the colon, such as "12" for "Dungeon:12".</summary>
    public static string GetStringId(SceneObject obj) => obj.Name[(obj.Name.IndexOf(':') + 1)..];
    public static int GetId(SceneObject obj) => int.Parse(GetStringId(obj));

    /// <param name="subVal">How much the value has changed.</param>
    /// <param name="isNormalColor">Whether an unchanged value gets the normal text colour, instead of a darker one.</param>
    public static Color GetParamUpDownColor(int subVal, bool isStatusValue, bool isNormalColor)
    {
        if (subVal > 0) return Color.Parse(PARAM_UP_COLOR_TAG);
        if (subVal < 0) return Color.Parse(PARAM_DOWN_COLOR_TAG);
        return Color.Parse(isNormalColor ? PARAM_DEF_COLOR_TAG : PARAM_EVEN_COLOR_TAG);
    }

    /// <param name="mainVal">The value before the change.</param>
    /// <param name="subVal">The value after the change.</param>
    public static Color GetParamUpDownColor(int mainVal, int subVal, bool isStatusValue, bool isNormalColor) =>
        GetParamUpDownColor(subVal.CompareTo(mainVal), isStatusValue, isNormalColor);

    /// <summary>Returns the colour for text on a metal plate, depending on how much the value has changed.</summary>
    public static Color GetMetalParamUpDownColor(int subVal)
    {
        if (subVal > 0) return Color.Parse(PARAM_METAL_UP_COLOR_TAG);
        return Color.Parse(subVal < 0 ? PARAM_DOWN_COLOR_TAG : PARAM_DEF_COLOR_TAG);
    }

    public static Color GetMetalParamUpDownColor(int mainVal, int subVal) => GetMetalParamUpDownColor(subVal.CompareTo(mainVal));
    public static Color GetParamDefColor() => Color.Parse(PARAM_DEF_COLOR_TAG);

    /// <summary>Writes how many pieces the player has and needs, such as "3/5". The colour of the first number tells whether this is enough.</summary>
    public static Label SetFractionText(int intmolecule, int denominator, Label temp)
    {
        string color = intmolecule < denominator ? PARAM_DOWN_COLOR_TAG : PARAM_UP_COLOR_TAG;
        temp.Text = $"<color={color}>{intmolecule}</color>/{denominator}";
        return temp;
    }

    /// <summary>Returns the text for a badge with a number. From the maximum on, this is the maximum with a plus sign.</summary>
    public static XString.TagedString GetBatchText(int batchNum, int maxNum) => batchNum < maxNum
        ? new XString.ID(MESSAGE_MD_COMMON.NOTICE_BATCH_NUM).Get(("num", batchNum))
        : new XString.ID(MESSAGE_MD_COMMON.NOTICE_BATCH_NUM_OVER).Get(("num", maxNum));

    /// <summary>Returns the text for a badge on the title screen, where most texts of the game are not loaded yet.</summary>
    public static string GetBatchTextBootStrap(int batchNum, int maxNum) => batchNum < maxNum
        ? Words.Of(MESSAGE_MD_BOOTSTRAP.NOTICE_BATCH_NUM, ("num", batchNum))
        : Words.Of(MESSAGE_MD_BOOTSTRAP.NOTICE_BATCH_NUM_OVER, ("num", maxNum));

    /// <summary>Returns whether bit <c>n</c> is set. For numbers above 31, counting starts again at bit 0.</summary>
    public static bool GetBit(int n, int data) => (data >> n & 1) != 0;
}
