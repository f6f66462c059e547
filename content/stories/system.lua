-- Runs the functions of scenes. The game asks in each frame whether one is still on its way.
local running, run = {}, Start

-- Whatever a scene starts beside itself belongs to it, and ends with it at the latest.
function Start(f)
  local task = run(f)
  if not task.IsDone then running[#running + 1] = task end
  return task
end

function Task_Initialize() running = {} end

-- A scene does without the functions that it does not need.
function Task_ExecuteAsync(f)
  if f then Start(f) end
end

function Task_IsExecute()
  for i = #running, 1, -1 do
    if running[i].IsDone then table.remove(running, i) end
  end
  return #running > 0
end

function Task_Kill()
  local all = running
  running = {}
  for _, task in ipairs(all) do task:Stop() end
end

-- What a cut-scene sets off goes its own way.
function Task_ExecuteProductionScriptAsync(f) run(f) end
