/*
 * Tests small helpers that do not need the frame loop: grading of devices, time in whole seconds,
 * easing curves, moving of folders and combined waits. The tests are independent of each other,
 * and most are tables whose rows sit on either side of a limit. Only the folder test changes
 * shared state, the static Storage.Folder, and it puts the old value back at the end.
 */
using Quorlane.Client.Framework;
using Quorlane.Engine;

namespace Quorlane.Tests.Framework;

public class FrameworkUtilityTests
{
    /// <summary>
    /// The version is the first run of digits and dots, so "6.1.0-13" stops at the hyphen. Grades
    /// change between 2.2.9 and 2.3 and between 3.100.99 and 3.100.100. A version with four parts
    /// or none at all cannot be graded and counts as normal.
    /// </summary>
    [Theory]
    [InlineData("Linux 6.1.0-13", "6.1.0", DeviceSpecType.NormalSpec)]
    [InlineData("Android OS 2.2.9 / API", "2.2.9", DeviceSpecType.NotSupported)]
    [InlineData("2.3", "2.3", DeviceSpecType.VeryLowSpec)]
    [InlineData("3.100.99", "3.100.99", DeviceSpecType.VeryLowSpec)]
    [InlineData("3.100.100", "3.100.100", DeviceSpecType.NormalSpec)]
    [InlineData("1.2.3.4", "1.2.3.4", DeviceSpecType.NormalSpec)]
    [InlineData("no number", "", DeviceSpecType.NormalSpec)]
    public void A_system_is_graded_by_its_version(string description, string version, DeviceSpecType grade)
    {
        Assert.Equal(version, DeviceSetting.GetOSVersion(description));
        Assert.Equal(grade, new DeviceSetting().GetOSSpecType(version));
    }

    /// <summary>
    /// Limits are inclusive from below: 400 is already above the lowest grade. Models match by a
    /// part of their name and with regard to case, and a model on both lists gets the worse grade.
    /// </summary>
    [Theory]
    [InlineData(399, "", DeviceSpecType.NotSupported, DeviceSpecType.NormalSpec)]
    [InlineData(400, "A Slowpoke 2", DeviceSpecType.VeryLowSpec, DeviceSpecType.VeryLowSpec)]
    [InlineData(700, "Slowpoke Brick", DeviceSpecType.LowSpec, DeviceSpecType.NotSupported)]
    [InlineData(1000, "slowpoke", DeviceSpecType.NormalSpec, DeviceSpecType.NormalSpec)]
    public void A_machine_is_graded_by_memory_and_model(int megabytes, string model, DeviceSpecType byMemory, DeviceSpecType byModel)
    {
        var setting = new DeviceSetting { notSupportedAndroidDevices = ["Brick"], veryLowSpecAndroidDevices = ["Slowpoke"] };
        Assert.Equal((byMemory, byModel), (setting.GetMemorySpecType(megabytes), setting.GetDeviceNameSpecType(model)));
    }

    /// <summary>
    /// The file overrides the defaults of the class: its limit is 1000, while a new DeviceSetting
    /// accepts 400 megabytes.
    /// </summary>
    [Fact]
    public void Settings_come_from_their_file() =>
        Assert.Equal((1000, "2.3.0"), (DeviceSetting.Instance.notSupportedMemorySize, DeviceSetting.Instance.androidMinimumVersion));

    /// <summary>
    /// Fractions are cut towards zero, also before 1970: 1.5 seconds before the epoch is -1, not
    /// -2.
    /// </summary>
    [Theory]
    [InlineData("1970-01-01T00:00:00.9Z", 0)]
    [InlineData("1969-12-31T23:59:58.5Z", -1)]
    [InlineData("2031-02-03T04:05:06Z", 1927857906)]
    public void A_moment_is_counted_in_seconds(string time, long seconds)
    {
        var moment = new UnixTime(DateTimeOffset.Parse(time).UtcDateTime);
        Assert.Equal(seconds, moment.Value);
        Assert.Equal(moment, new UnixTime(moment.ToDateTime()));
        // The span is cut to whole seconds before it is subtracted, so 1.9 takes away 1. Cutting
        // the difference instead would give 2 less for the date in 2031.
        Assert.Equal(seconds - 1, (moment - TimeSpan.FromSeconds(1.9)).Value);
    }

    /// <summary>
    /// Time is clamped, so Linear at 2 stays at 10. Clerp takes the shorter way round a circle of
    /// 360 degrees and does not wrap its result: from 350 to 10 it goes up by 20 and is at 360
    /// halfway, and from 10 to 350 it goes down to 0. EaseInQuad gives 2 + 2 * 0.25 = 2.5. The
    /// values 33 and -1 behave like Linear instead of failing.
    /// </summary>
    [Theory]
    [InlineData(EasingType.Linear, 0, 10, 2, 10)]
    [InlineData(EasingType.Clerp, 350, 10, 0.5f, 360)]
    [InlineData(EasingType.Clerp, 10, 350, 0.5f, 0)]
    [InlineData(EasingType.Clerp, 10, 30, 0.5f, 20)]
    [InlineData(EasingType.Spring, 0, 1, 1, 1)]
    [InlineData(EasingType.EaseInQuad, 2, 4, 0.5f, 2.5f)]
    [InlineData(EasingType.EaseOutQuad, 2, 4, 0.5f, 3.5f)]
    [InlineData(EasingType.EaseInOutCubic, 0, 1, 0.25f, 0.0625f)]
    [InlineData((EasingType)33, 0, 1, 0.25f, 0.25f)]
    [InlineData((EasingType)(-1), 0, 1, 0.25f, 0.25f)]
    public void An_easing_is_found_by_its_type(EasingType type, float start, float end, float time, float value) =>
        Assert.Equal(value, type.GetFunction()(start, end, time), 1e-5f);

    [Fact]
    public void Every_easing_has_a_curve_of_its_own() =>
        Assert.Equal(Enum.GetValues<EasingType>().Length - 1, Enum.GetValues<EasingType>().Select(type => type.GetFunction()(0, 1, 0.37f)).Distinct().Count());

    [Fact]
    public void Whole_folders_move_to_the_downloads_and_go()
    {
        string usual = Storage.Folder, here = Directory.CreateTempSubdirectory().FullName, before = Path.Combine(here, "before");
        Storage.Folder = here;
        Directory.CreateDirectory(Path.Combine(before, "a"));
        new FileWriteActor(Path.Combine(before, "a", "b"), [1]).Action();
        // A read-only file must still move, and its old folder must still go.
        File.SetAttributes(Path.Combine(before, "a", "b"), FileAttributes.ReadOnly);

        string moved = Path.Combine(here, "WeftSystemDownload", "x", "a", "b");
        // The dry run only names the targets; the real move below still finds the file in its old
        // place.
        Assert.Equal(moved, Assert.Single(WeftSystemStorage.DryRunMoveAllToDownloadPath(before, "x")));
        WeftSystemStorage.MoveAllToDownloadPath(before, "x");
        Assert.Equal([1], File.ReadAllBytes(moved));
        Assert.False(Directory.Exists(before));
        WeftSystemStorage.DeleteAll(here);
        // Deleting a folder that is already gone must do nothing.
        WeftSystemStorage.DeleteAll(here);
        Assert.False(Directory.Exists(here));
        Storage.Folder = usual;
    }

    [Fact]
    public void Several_waits_are_one()
    {
        var number = new AsyncResult<int>();
        var text = new AsyncResult<int>();
        var both = new MultiWaitObject<int>([number, text]);
        // Waiting for nothing is a success at once.
        Assert.True(new MultiWaitObject([]).IsSuccess);
        number.Finalized(3, null);
        Assert.Equal((false, false, null), (both.IsDone, both.IsSuccess, both.ErrorObj));
        text.Finalized(4, null);
        Assert.Equal((true, true), (both.IsDone, both.IsSuccess));
        // Results keep the order in which the waits were given.
        Assert.Equal([3, 4], both.Result);
        var error = new SimpleErrorObject("bad", "");
        text.Finalized(error);
        // The combined wait reads its parts anew each time, so an error that arrives after the
        // success still changes its state.
        Assert.Equal((true, false, error), (both.IsDone, both.IsSuccess, both.ErrorObj?.ToException().ErrorObj));
    }
}
